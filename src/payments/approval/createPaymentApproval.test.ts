/*
 * Drives the approval store with a payer's presses against a fake server, device key and session,
 * then checks its snapshots and the proofs that the server took. `setUp` opens the request, and
 * tests change the shared `world` before or between presses, because the fakes read its fields
 * anew when called. `settle` lets promise chains finish before a snapshot is read, while tests of
 * repeated reading move fake timers instead. The later tests renew the token or change the account
 * at the moments when an answer could get lost or reach the wrong person.
 */
import { apiError } from '@/services/api/apiError';
import type { BiometricCredential, PaymentSession } from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { createPaymentApproval } from './createPaymentApproval';

const PIN = '123456';
const ownKey = { id: 'key', status: 'ACTIVE' } as BiometricCredential;

/**
 * The switches configure the fakes; whatever else is given overrides the fields of the request,
 * such as `riskLevel`.
 */
type Options = Partial<PaymentSession> & { hasKey?: boolean; hasPin?: boolean; isSlow?: boolean };

let close = () => {};
// An approval that is left open may still be polling for a late answer, as in the CREATED row
// below, and would run on into the next test.
afterEach(() => {
  close();
  jest.useRealTimers();
});

/** A payer called Ada with a request before her, and a server that moves money once. */
async function setUp({ hasKey = false, hasPin = false, isSlow, ...given }: Options = {}) {
  const session = createTestSession();
  await session.signInAs('ada');
  const request = {
    sessionId: 's',
    status: 'REQUESTED',
    amount: '5.00',
    ...given,
  } as PaymentSession;
  // Tests replace these fields after `setUp`, so the fakes must go through `world` and not keep
  // copies of them.
  const world = {
    request,
    approvals: [] as unknown[],
    isAway: false,
    // Runs before the request is handed out, also at the end of an approval or rejection, since
    // both finish with `answer`.
    beforeAnswer: async () => {},
    /** When the server tells of the payer's PIN and key. */
    tellFactors: Promise.withResolvers<void>(),
    /** Runs while an answer is on its way back. */
    onWayBack: async () => {},
    signs: true,
  };
  const answer = async () => {
    await world.beforeAnswer();
    if (world.isAway) throw new Error('No connection');
    // A copy, or a later change of `world.request.status` would show in the request that the store
    // already holds.
    return { code: 0, message: '', data: { ...world.request } };
  };

  const approval = createPaymentApproval('s', {
    runs: session.createRuns(),
    getPromptText: () => 'Ready to pay',
    deviceKey: {
      findDeviceBiometricCredential: async () => (hasKey ? ownKey : null),
      async approveSessionWithBiometric() {
        if (world.isAway) throw new Error('No connection');
        if (!world.signs) throw apiError('', 'DEVICE_KEY_REFUSED');
        return { method: 'BIOMETRIC', credentialId: 'key', challengeId: 'c', signature: 's' };
      },
    },
    server: {
      getPaymentSession: answer,
      async getPaymentSecurityStatus() {
        await world.tellFactors.promise;
        // The list stays empty even with `hasKey`, because the fake key lookup above answers
        // without looking at it.
        const data = {
          pinConfigured: hasPin,
          pinLockedUntil: null,
          strongAuthReady: hasPin || hasKey,
          biometricCredentials: [],
        };
        return { code: 0, message: '', data };
      },
      // The status is checked before the PIN, and only accepted proofs are recorded. The status
      // changes before `onWayBack` runs, so a failure there means a lost answer to a payment that
      // did go through.
      async approvePaymentSession(_, proof) {
        if (world.request.status !== 'REQUESTED') {
          throw apiError('PAYMENT_SESSION_INVALID_STATUS', 'PAYMENT_SESSION_INVALID_STATUS', 409);
        }
        if (proof.method === 'PIN' && proof.pin !== PIN) {
          throw apiError('PAYMENT_PIN_INVALID', 'PAYMENT_PIN_INVALID', 403);
        }
        world.approvals.push(proof.method);
        world.request.status = 'PROCESSING';
        await world.onWayBack();
        return answer();
      },
      async rejectPaymentSession() {
        world.request.status = 'REJECTED';
        await world.onWayBack();
        return answer();
      },
    },
  });
  // Opening a STRONG_AUTH request already starts reading the factors. With `isSlow` that reading
  // hangs until the test settles `tellFactors`.
  if (!isSlow) world.tellFactors.resolve();
  close = approval.start();
  await settle();
  return { session, world, approval };
}

/** Lets everything happen that waits for nothing but promises. */
const settle = () => new Promise((resolve) => setTimeout(resolve));

// `confirm` sets `sending` before it returns, so the second `confirm` and the `reject` find no
// open request and send nothing.
test('an approval is sent once, however often the payer presses', async () => {
  const { approval, world } = await setUp();
  approval.approve();
  expect(approval.getSnapshot()).toMatchObject({ phase: 'ready', asks: 'confirmation' });
  approval.confirm();
  approval.confirm();
  approval.reject();
  await settle();
  expect(world.approvals).toEqual(['CONFIRM']);
  expect(approval.getSnapshot()).toEqual({ phase: 'answered', answer: 'approve' });
});

// A refused key leads to the PIN if there is one. Without a PIN, the refusal ends as
// PAYMENT_AUTH_NOT_CONFIGURED, but a lost connection keeps its own error, because it tells nothing
// about the key.
test.each<[string, Options & { signs?: boolean; isAway?: boolean }, object]>([
  ['the key pays', { hasKey: true, hasPin: true }, { phase: 'answered', answer: 'approve' }],
  ['the PIN is the other way', { hasKey: true, hasPin: true, signs: false }, { asks: 'pin' }],
  [
    'nothing else is left',
    { hasKey: true, signs: false },
    { failure: { error: { code: 'PAYMENT_AUTH_NOT_CONFIGURED' } } },
  ],
  [
    'nobody could ask for the key',
    { hasKey: true, isAway: true },
    { failure: { error: { message: 'No connection' } } },
  ],
  ['the PIN is asked for', { hasPin: true }, { asks: 'pin' }],
  [
    'there is neither',
    {},
    { phase: 'ready', failure: { error: { code: 'PAYMENT_AUTH_NOT_CONFIGURED' } } },
  ],
])(
  'a payment that has to be proved: %s',
  async (_, { signs = true, isAway = false, ...options }, expected) => {
    const { approval, world } = await setUp({ riskLevel: 'STRONG_AUTH', ...options });
    // Set only after the request was opened: with `isAway` from the start, the page would never be
    // ready and the press would do nothing.
    Object.assign(world, { signs, isAway });
    approval.approve();
    await settle();
    expect(approval.getSnapshot()).toMatchObject(expected);
  },
);

test('a payer is never said to have no PIN before the server has told', async () => {
  const { approval, world } = await setUp({ riskLevel: 'STRONG_AUTH', hasPin: true, isSlow: true });
  approval.approve();
  await settle();
  expect(approval.getSnapshot()).toMatchObject({ sending: 'approve' });
  expect(approval.getSnapshot()).not.toHaveProperty('failure');
  // The press waits on the same reading that opening the page began, so this one rejection reaches
  // both.
  world.tellFactors.reject(new Error('No connection'));
  await settle();
  expect(approval.getSnapshot()).toMatchObject({
    failure: { error: { message: 'No connection' } },
  });
  // A settled promise can't be used again. The second press does ask anew, because a failed
  // reading clears the cached factors.
  world.tellFactors = Promise.withResolvers();
  approval.approve();
  world.tellFactors.resolve();
  await settle();
  expect(approval.getSnapshot()).toMatchObject({ asks: 'pin' });
});

test('a wrong PIN leaves the PIN window open', async () => {
  const { approval } = await setUp({ riskLevel: 'STRONG_AUTH', hasPin: true });
  approval.approve();
  await settle();
  approval.submitPin('000000');
  await settle();
  expect(approval.getSnapshot()).toMatchObject({
    asks: 'pin',
    pinError: { code: 'PAYMENT_PIN_INVALID' },
  });
  // The first PIN must have been answered by now; while `sending` is set, another PIN is dropped.
  approval.submitPin(PIN);
  await settle();
  expect(approval.getSnapshot()).toMatchObject({ phase: 'answered' });
});

// The fake server has changed the status before the error comes, so reading the request again
// finds PROCESSING or REJECTED and gives the answer that was lost.
test.each(['approve', 'reject'] as const)('a lost answer to "%s" is looked up', async (answer) => {
  const { approval, world } = await setUp();
  world.onWayBack = () => Promise.reject(new Error('No connection'));
  if (answer === 'approve') approval.confirm();
  else approval.reject();
  await settle();
  expect(approval.getSnapshot()).toEqual({ phase: 'answered', answer });
});

// The server refuses each of these with 409, and the status that is read afterwards decides.
// CREATED is no end, so the payer stays on the page with the failure.
test.each([
  ['another phone has rejected', 'REJECTED', { phase: 'answered', answer: 'reject' }],
  [
    'has run out',
    'EXPIRED',
    { phase: 'failed', error: { code: 'PAYMENT_SESSION_EXPIRED' } }, // nobody has rejected it
  ],
  ['another phone pays', 'AUTHORIZED', { phase: 'answered', answer: 'approve' }],
  ['nobody has asked for yet', 'CREATED', { phase: 'ready', failure: { answer: 'approve' } }],
])('an approval of a request that %s', async (_, status, expected) => {
  const { approval, world } = await setUp();
  // Changed behind the page's back: it still shows the request as REQUESTED, so `confirm` goes
  // out.
  world.request.status = status as PaymentSession['status'];
  approval.confirm();
  await settle();
  expect(approval.getSnapshot()).toMatchObject(expected);
  expect(world.approvals).toEqual([]);
});

test('an approval that arrives after the page has read that there was none is told of', async () => {
  const { approval, world } = await setUp();
  // Not before `setUp`, whose `settle` waits for a real timeout and would hang under fake timers.
  jest.useFakeTimers();
  world.request.status = 'CREATED';
  approval.confirm();
  await jest.advanceTimersByTimeAsync(5000);
  expect(approval.getSnapshot()).toMatchObject({ failure: { answer: 'approve' } });
  // The failed approval left the store polling the request, and the next round finds this status
  // without another press.
  world.request.status = 'PROCESSING';
  await jest.advanceTimersByTimeAsync(5000);
  expect(approval.getSnapshot()).toEqual({ phase: 'answered', answer: 'approve' });
});

test('a wrong PIN is told of, also when the PIN window was closed meanwhile', async () => {
  const { approval } = await setUp({ riskLevel: 'STRONG_AUTH', hasPin: true });
  approval.approve();
  await settle();
  approval.submitPin('000000');
  // Closing the window clears `asks` but not `sending`. The refusal then finds no window for a
  // `pinError` and becomes a `failure` on the page.
  approval.stopAsking();
  await settle();
  expect(approval.getSnapshot()).toMatchObject({
    failure: { error: { code: 'PAYMENT_PIN_INVALID' } },
  });
});

// The approval is recorded before the connection error, so neither success nor failure may be
// shown. The store keeps reading the request, and `sending` stays set for the whole minute.
test('nothing is said of a payment until the server can be asked about it', async () => {
  const { approval, world } = await setUp();
  jest.useFakeTimers();
  world.isAway = true; // it has taken the approval, and can't say so
  approval.approve();
  approval.confirm();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(approval.getSnapshot()).toMatchObject({
    phase: 'ready',
    sending: 'approve',
    asks: undefined, // or the sheet would lie over the page that says so
  });
  world.isAway = false;
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  expect(approval.getSnapshot()).toEqual({ phase: 'answered', answer: 'approve' });
});

test('a token renewed while money moves does not hide that it has moved', async () => {
  const { approval, world, session } = await setUp();
  // The renewal arrives while `sending` is set, so the request is not opened anew, and the answer
  // still counts although its run is stale.
  world.onWayBack = async () => void (await session.authStore.refreshSession());
  approval.confirm();
  await settle();
  expect(approval.getSnapshot()).toEqual({ phase: 'answered', answer: 'approve' });
});

test('a payer who is asked to confirm or to prove a payment goes on with a renewed token', async () => {
  const unproven = await setUp();
  unproven.approval.approve();
  // Nothing is being sent yet, so the request is read again with the new token. The question on
  // the screen survives, because loading keeps the other fields of a ready page.
  await unproven.session.authStore.refreshSession();
  await settle();
  unproven.approval.confirm();
  await settle();
  expect(unproven.world.approvals).toEqual(['CONFIRM']);

  const { approval, session, world } = await setUp({
    riskLevel: 'STRONG_AUTH',
    hasPin: true,
    isSlow: true,
  });
  approval.approve();
  // Here the press is still waiting for the factors. Once they are told, it sees the renewed
  // token, opens the request again and repeats itself, which leads to the PIN.
  await session.authStore.refreshSession();
  world.tellFactors.resolve();
  await settle();
  expect(approval.getSnapshot()).toMatchObject({ asks: 'pin' });
  approval.submitPin(PIN);
  await settle();
  expect(world.approvals).toEqual(['PIN']);
});

test('a request can be answered after the token was renewed, but by no other account', async () => {
  const { approval, session, world } = await setUp();
  const oldAnswer = Promise.withResolvers<void>();
  // The reading after the first renewal hangs on this promise, even when `beforeAnswer` is
  // replaced below. It thus fails after the newer reading has succeeded, and must not disturb it.
  world.beforeAnswer = () => oldAnswer.promise;
  await session.authStore.refreshSession();
  await settle();
  world.beforeAnswer = async () => {};
  await session.authStore.refreshSession();
  await settle();
  expect(approval.getSnapshot()).toMatchObject({ phase: 'ready' });
  oldAnswer.reject(new Error('The token is out of date'));
  await settle();
  expect(approval.getSnapshot()).toMatchObject({ phase: 'ready' });
  await session.signInAs('ben');
  await settle();
  // No error is given: for this account the request is simply not there, and `confirm` finds
  // nothing to answer.
  expect(approval.getSnapshot()).toEqual({ phase: 'failed' });
  approval.confirm();
  await settle();
  expect(world.approvals).toEqual([]);
});

test('the next account reads nothing of a payment that is on its way', async () => {
  const { approval, world, session } = await setUp();
  // The account changes after the server has taken the payment. `send` sees that and drops the
  // result, so the next person isn't shown "answered".
  world.onWayBack = async () => void (await session.signInAs('ben'));
  approval.confirm();
  await settle();
  expect(world.approvals).toEqual(['CONFIRM']);
  expect(approval.getSnapshot()).toEqual({ phase: 'failed' });
});
