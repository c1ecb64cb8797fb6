/*
 * Checks which reason makes a public campaign unavailable and which button text a claim gets. Both
 * tables change single fields of one open campaign and use a fixed time, so the clock has no say.
 */
import type { PublicClaimCampaign, PublicClaimProgress } from '@/services/api/types';

import { claimButtonText } from './publicClaim/claimRules';
import { publicClaimUnavailableReason } from './publicClaimUnavailableReason';

const now = Date.parse('2026-05-01T12:00:00Z');
const before = '2026-05-01T11:00:00Z';
const after = '2026-05-01T13:00:00Z';
const campaign = { status: 'ACTIVE', remaining: 1, startsAt: before, expiresAt: after };
const campaignWith = (changes: object) => ({ ...campaign, ...changes }) as PublicClaimCampaign;

// Where several reasons hold, the order counts: ended comes before expired, expired before paused,
// paused before upcoming, and upcoming before sold out. Expiry at exactly `now` already counts,
// and dates that can't be read block nothing.
test.each([
  [{}, undefined],
  [{ status: 'ENDED', expiresAt: before }, 'ended'],
  [{ status: 'PAUSED', expiresAt: '2026-05-01T12:00:00Z' }, 'expired'],
  [{ status: 'PAUSED', startsAt: after }, 'paused'],
  [{ startsAt: after, remaining: 0 }, 'upcoming'],
  [{ remaining: 0 }, 'soldOut'],
  [{ startsAt: 'soon', expiresAt: 'later' }, undefined],
])('a campaign with %p is unavailable because: %s', (changes, reason) => {
  expect(publicClaimUnavailableReason(campaignWith(changes), now)).toBe(reason);
});

// Without a claim the campaign's state decides. A reserved or ready claim goes on even if the
// campaign is sold out or has ended.
test.each([
  [null, {}, 'publicClaim.claim'],
  [null, { remaining: 0 }, undefined],
  [null, { status: 'DRAFT' }, undefined],
  ['RESERVED', { remaining: 0 }, 'publicClaim.continue'],
  ['READY', { status: 'ENDED' }, 'publicClaim.continue'],
  ['FAILED', {}, 'common.retry'],
  ['CREATING', {}, undefined],
  ['TRANSFERRING', {}, undefined],
  ['CONFIRMED', {}, undefined],
  ['RECONCILIATION_REQUIRED', {}, undefined],
])('a claim that is %s in a campaign with %p offers %s', (phase, changes, text) => {
  const progress = phase ? ({ phase, terminal: false } as PublicClaimProgress) : null;
  expect(claimButtonText(campaignWith(changes), progress, now)).toBe(text);
  // The same phase marked as terminal must offer nothing, even where it offered a retry before.
  const ended = progress && { ...progress, terminal: true };
  if (ended) expect(claimButtonText(campaignWith(changes), ended, now)).toBeUndefined();
});
