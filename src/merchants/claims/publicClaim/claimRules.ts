/*
 * Holds the rules that turn server data and errors into what a claim page can show. An unknown
 * answer is checked by isProgress before it counts as progress, an error becomes one of three
 * refusals, and campaign, progress and clock together give the button's text. The functions keep
 * no state; phaseTexts serves both as the text table and as the list of phases that isProgress
 * accepts.
 */
import type { TextKey } from '@/i18n';
import type { PublicClaimCampaign, PublicClaimProgress } from '@/services/api/types';

import { publicClaimUnavailableReason } from '../publicClaimUnavailableReason';

export const phaseTexts: Record<PublicClaimProgress['phase'], TextKey> = {
  RESERVED: 'publicClaim.phase.RESERVED',
  CREATING: 'publicClaim.phase.CREATING',
  READY: 'publicClaim.phase.READY',
  TRANSFERRING: 'publicClaim.phase.TRANSFERRING',
  CONFIRMED: 'publicClaim.phase.CONFIRMED',
  FAILED: 'publicClaim.phase.FAILED',
  RECONCILIATION_REQUIRED: 'publicClaim.phase.RECONCILIATION_REQUIRED',
};

export function isProgress(value: unknown): value is PublicClaimProgress {
  // Null and undefined become an empty object here, so they fail the checks below instead of
  // throwing.
  const { reservationId, phase } = (value ?? {}) as Partial<PublicClaimProgress>;
  // Own keys only: a phase of 'toString' is refused although every object inherits that name. The
  // terminal flag isn't checked.
  return (
    typeof reservationId === 'string' &&
    typeof phase === 'string' &&
    Object.hasOwn(phaseTexts, phase)
  );
}

export type ClaimRefusal = 'airdropsOff' | 'membershipMissing' | 'other';

export const problemTexts: Record<ClaimRefusal, TextKey> = {
  airdropsOff: 'profile.airdropDisabled',
  membershipMissing: 'membershipOps.claimRequired',
  other: 'publicClaim.claimError',
};

/** The server names these reasons in its message alone. */
export function claimRefusalOf(error: unknown): ClaimRefusal {
  const message = error instanceof Error ? error.message : '';
  // Checked first, so a message that names both reasons gives 'airdropsOff'.
  if (message.includes('AIRDROP_RECEIVING_DISABLED')) return 'airdropsOff';
  return message.includes('MEMBERSHIP_CAMPAIGN_REQUIRED') ? 'membershipMissing' : 'other';
}

/** What the button says; nothing while there is nothing to press for. */
export function claimButtonText(
  campaign: PublicClaimCampaign,
  progress: PublicClaimProgress | null,
  nowMs: number,
): TextKey | undefined {
  if (!progress) {
    // The status is asked for by itself because a state such as 'DRAFT' yields no reason and would
    // otherwise pass as open.
    const isOpen = campaign.status === 'ACTIVE' && !publicClaimUnavailableReason(campaign, nowMs);
    return isOpen ? 'publicClaim.claim' : undefined;
  }
  // Comes before the FAILED case: a failure offers a retry only while it isn't terminal.
  if (progress.terminal) return undefined;
  if (progress.phase === 'FAILED') return 'common.retry';
  const isWaiting = progress.phase === 'RESERVED' || progress.phase === 'READY';
  return isWaiting ? 'publicClaim.continue' : undefined;
}
