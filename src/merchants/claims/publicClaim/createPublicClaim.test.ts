/*
 * Runs createPublicClaim against a fake server whose progress is a plain variable that the tests
 * set by hand. Each test builds its own claim with setUp, moves the server with at, and calls look
 * to have the claim read the new state and take any step that follows. The number of claim
 * requests shows whether a step was taken by itself, once or not at all. Some tests replace one
 * answer to hold it back, refuse it or lose it.
 */
import type { PublicClaimCampaign, PublicClaimProgress } from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { createPublicClaim } from './createPublicClaim';

const HOUR_MS = 3_600_000;
const campaignId = 'aaaaaaaa-0000-4000-8000-000000000001';
/**
 * Open for an hour either way of the test's start, with some left, so nothing but the case under
 * test keeps a claim from being made.
 */
const offer = {
  id: campaignId,
  status: 'ACTIVE',
  remaining: 5,
  startsAt: new Date(Date.now() - HOUR_MS).toISOString(),
  expiresAt: new Date(Date.now() + HOUR_MS).toISOString(),
} as PublicClaimCampaign;

/**
 * show and the steps taken without a tap are started without being awaited. This short timer lets
 * their promise chains run out before a test looks at the result.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));

/** The page of a signed-in person, with a server that moves on only when the test says so. */
async function setUp({ autoClaim = false, handOver = false, isShown = true } = {}) {
  const session = createTestSession();
  await session.signInAs('ada');
  const server = { progress: null as PublicClaimProgress | null, claims: 0 };
  // Changes the server alone; the claim learns of it at its next look.
  const at = (phase: PublicClaimProgress['phase'], terminal = false) => {
    server.progress = { reservationId: 'r', phase, terminal };
  };
  const answer = <T>(data: T) => ({ code: 0, message: 'ok', data });
  const dependencies = {
    getMyPublicClaim: jest.fn(async () => answer(server.progress)),
    claimPublicCampaign: jest.fn(async () => {
      // Counts both steps, as they use the same request. An answer that a test puts in place of
      // this function isn't counted.
      server.claims += 1;
      // No progress becomes RESERVED and READY becomes TRANSFERRING; in any other phase a request
      // changes nothing.
      if (!server.progress) at('RESERVED');
      else if (server.progress.phase === 'READY') at('TRANSFERRING');
      return answer(server.progress);
    }),
    clearPendingPublicClaim: jest.fn(async () => autoClaim && { autoClaim }),
    getUserId: async () => 'ada',
    recoverAppClipClaim: async () => {},
    bindAppClipClaim: async () => (handOver ? 'h' : null),
    finishAppClipClaim: jest.fn(async () => {}),
    discardAppClipHandoff: jest.fn(async () => {}),
  };
  const claim = createPublicClaim({
    target: { campaignId, environment: 'production' },
    runs: session.createRuns(),
    ...dependencies,
  });
  /** One look at the server, and whatever follows from it. */
  const look = async () => {
    await claim.refresh();
    await settle();
  };
  if (isShown) claim.show(offer);
  // The first read has to end here: refresh returns at once while another read is under way, so a
  // test's first look would otherwise do nothing.
  await settle();
  return { ...session, ...dependencies, server, at, claim, look };
}

test('a claim goes on by itself once it is ready, and only once', async () => {
  const { claim, server, at, look } = await setUp();
  await claim.claim();
  expect(claim.getSnapshot()).toMatchObject({ progress: { phase: 'RESERVED' } });
  await look();
  expect(server.claims).toBe(1);
  at('READY');
  await look();
  expect(claim.getSnapshot()).toMatchObject({ progress: { phase: 'TRANSFERRING' } });
  // Puts the server back to READY after the payout step was sent. The count stays at 2, one claim
  // and one continuation, because hasContinued is already set.
  at('READY');
  await look();
  expect(server.claims).toBe(2);
});

test('a claim that was begun elsewhere waits for a tap', async () => {
  const { claim, server, at, look } = await setUp();
  // READY alone isn't enough: this claim object has sent no claim itself, so hasClaimed is false
  // and findNextStep returns nothing.
  at('READY');
  await look();
  expect(server.claims).toBe(0);
  await claim.claim();
  expect(claim.getSnapshot()).toMatchObject({ progress: { phase: 'TRANSFERRING' } });
});

describe('a claim that was saved to need no tap', () => {
  test('is made once, and not before its page shows it', async () => {
    const { claim, server, look } = await setUp({ autoClaim: true, isShown: false });
    // Without a campaign, follow stops before takeOver, so the saved wish isn't used up by this
    // look.
    await look();
    expect(server.claims).toBe(0);
    claim.show(offer);
    await settle();
    expect(server.claims).toBe(1);
    // Makes the campaign look unclaimed again. The one chance is spent, so no second claim
    // follows.
    server.progress = null;
    await look();
    expect(server.claims).toBe(1);
  });

  // Each case stops at a different check: the first has a reason, 'upcoming'; the second is turned
  // away by show, which compares ids exactly, capitals included; the third has no reason but isn't
  // ACTIVE.
  test.each([
    ['an upcoming campaign', { ...offer, startsAt: offer.expiresAt }],
    ['another campaign', { ...offer, id: campaignId.toUpperCase() }],
    ['a campaign in an unknown state', { ...offer, status: 'DRAFT' }],
  ])('is not made for %s', async (_, other) => {
    const { claim, server } = await setUp({ autoClaim: true, isShown: false });
    claim.show(other as PublicClaimCampaign);
    await settle();
    expect(server.claims).toBe(0);
  });
});

test('an answer from before a claim never hides the claim', async () => {
  const { claim, getMyPublicClaim, look } = await setUp();
  const late = Promise.withResolvers<{ code: number; message: string; data: null }>();
  // Keeps the next read open, so that the claim below starts and ends while it is still waiting.
  // Its null must then be dropped, or RESERVED would vanish from the page.
  getMyPublicClaim.mockReturnValueOnce(late.promise);
  const looking = look();
  await settle();
  await claim.claim();
  late.resolve({ code: 0, message: 'ok', data: null });
  await looking;
  expect(claim.getSnapshot()).toMatchObject({ progress: { phase: 'RESERVED' } });
});

test('a token renewed during a claim leaves neither a spinner nor a second claim', async () => {
  const { claim, server, at, look, claimPublicCampaign, authStore } = await setUp();
  const answered = Promise.withResolvers<void>();
  // The usual implementation is kept so that the delayed request still counts and still moves the
  // server.
  const send = claimPublicCampaign.getMockImplementation()!;
  claimPublicCampaign.mockImplementationOnce(async () => {
    await answered.promise;
    return send();
  });
  const claiming = claim.claim();
  await settle();
  // Both this tap and the look below meet isClaiming and return without a request.
  void claim.claim();
  await look();
  await authStore.refreshSession();
  answered.resolve();
  await claiming;
  expect(claim.getSnapshot()).toMatchObject({
    isSubmitting: false,
    progress: { phase: 'RESERVED' },
  });
  at('READY');
  await look();
  // The delayed claim and its continuation make two. A second tap that got through would have made
  // it three.
  expect(server.claims).toBe(2);
});

test('says why a claim was refused, and lets the person try again', async () => {
  const { claim, server, claimPublicCampaign } = await setUp();
  // Names both reasons on purpose, to pin down which one wins.
  const message = 'MEMBERSHIP_CAMPAIGN_REQUIRED, AIRDROP_RECEIVING_DISABLED';
  claimPublicCampaign.mockResolvedValueOnce({ code: 403, message, data: null });
  await claim.claim();
  expect(claim.getSnapshot()).toMatchObject({ problem: 'airdropsOff', isSubmitting: false });
  await claim.claim();
  expect(claim.getSnapshot().problem).toBeUndefined();
  // The refused request was answered in the fake's place, so only the second one is counted.
  expect(server.claims).toBe(1);
});

test('a claim whose answer was lost is no failure once the server shows it', async () => {
  const { claim, look, at, claimPublicCampaign } = await setUp();
  claimPublicCampaign.mockRejectedValueOnce(new Error('Network error'));
  await claim.claim();
  // The server still shows no progress, as before the claim, so the phase hasn't moved and the
  // problem stays. The change to TRANSFERRING below is what clears it.
  await look();
  expect(claim.getSnapshot().problem).toBe('other');
  at('TRANSFERRING');
  await look();
  expect(claim.getSnapshot().problem).toBeUndefined();
});

test('a claim answered without its progress is looked up once', async () => {
  const { claim, at, claimPublicCampaign } = await setUp();
  // Each claim is accepted with no progress in it, so send falls back on getMyPublicClaim. The
  // first time that is null too and send throws; the second time it finds CREATING.
  claimPublicCampaign.mockResolvedValue({ code: 0, message: 'ok', data: null });
  await claim.claim();
  expect(claim.getSnapshot()).toMatchObject({ problem: 'other', progress: null });
  at('CREATING');
  await claim.claim();
  expect(claim.getSnapshot()).toMatchObject({ progress: { phase: 'CREATING' } });
});

test('a claim that was handed over is made, continued and ended without a tap', async () => {
  const { server, at, look, finishAppClipClaim, discardAppClipHandoff } = await setUp({
    handOver: true,
  });
  // The claim was already made inside setUp, when show led to the first read and takeOver found
  // the handed-over id.
  expect(server.claims).toBe(1);
  at('READY');
  await look();
  expect(server.claims).toBe(2);
  expect(finishAppClipClaim).not.toHaveBeenCalled();
  at('CONFIRMED', true);
  await look();
  // A second look at the same end: the handover was let go after the first, so it is finished and
  // discarded once.
  await look();
  expect(finishAppClipClaim.mock.calls).toEqual([['h', 'ada']]);
  expect(discardAppClipHandoff.mock.calls).toEqual([['h']]);
});

test('nobody signed in, nothing asked', async () => {
  const { claim, look, authStore, getMyPublicClaim } = await setUp();
  await authStore.logout();
  // setUp has already read once while signed in; that call mustn't count here.
  getMyPublicClaim.mockClear();
  await look();
  expect(claim.getSnapshot().isSignedOut).toBe(true);
  expect(getMyPublicClaim).not.toHaveBeenCalled();
});
