/*
 * Runs a screen's payment authorization against a fake server and device key, and checks which
 * proof a payment gets, what the person was asked, and which error or `false` means that nothing
 * is paid. `openScreen` builds the direct authorization from an `Account` and hands it to the
 * screen. `pay` then starts a payment, `typePin` answers its question, and `asked` keeps the
 * finger prompts and the PINs that reached the server in their order.
 */
import { apiError } from '@/services/api/apiError';
import type { BiometricCredential, PaymentAuthorizationRequest } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

import { createPaymentAuthorization } from './createPaymentAuthorization';
import { createScreenAuthorization } from './createScreenAuthorization';

const session = {
  userId: 'ada',
  token: 'a',
  walletAddress: '0x1',
  revision: 1,
} as FinancialSession;
/**
 * Payments made here differ in nothing but the amount, so the amount alone makes the screen treat
 * one as another payment.
 */
const paymentOf = (amount: string): PaymentAuthorizationRequest => ({
  kind: 'TRANSFER',
  key: 'k1',
  tokenAddress: '0x2',
  target: '0x3',
  amount,
});
const ownKey = { id: 'own', deviceId: 'here', status: 'ACTIVE' } as BiometricCredential;
/**
 * Belongs to the same account, but the fake lookup finds only keys whose `deviceId` is "here".
 */
const otherKey = { ...ownKey, id: 'other', deviceId: 'elsewhere' };
const wrongPin = apiError('Wrong', 'PAYMENT_PIN_INVALID', 403);

/**
 * An empty account has neither PIN nor key, and pays without being asked.
 */
type Account = {
  pin?: string;
  isLocked?: boolean;
  keys?: BiometricCredential[];
  /** The device recognises nobody. */
  isStranger?: boolean;
  /** The server names no authorization with its yes. */
  isTerse?: boolean;
  /** Of the answer that names the account's proofs. */
  statusCode?: number;
  /** Comes in its place. */
  statusError?: Error;
  /** The token is renewed while the server is asked for them. */
  isRenewed?: boolean;
};

function openScreen({ pin, isLocked, keys = [], isStranger, isTerse, ...status }: Account) {
  const answer = async <T>(data: T, code = 0) => ({ code, message: `Code ${code}`, data });
  // The authorization names the amount, as in "for 1.00", so a test can tell which payment was
  // proved.
  const proof = ({ paymentRequest }: { paymentRequest?: PaymentAuthorizationRequest } = {}) =>
    answer({
      verified: true,
      authorization: paymentRequest && !isTerse ? `for ${paymentRequest.amount}` : undefined,
    });
  const asked: string[] = [];
  let isSessionStale = false;
  let signOut = () => {};

  const authorizeDirectPayment = createPaymentAuthorization({
    authStore: { isCurrentFinancialSession: async () => !isSessionStale },
    deviceKey: {
      findDeviceBiometricCredential: async (credentials) =>
        credentials.find(({ deviceId }) => deviceId === 'here') ?? null,
      async signWithBiometricKey() {
        // Noted before the failure, so a finger that is not recognised counts as asked too.
        asked.push('finger');
        if (isStranger) throw new Error('Not recognised');
        return 'signature';
      },
    },
    server: {
      async getPaymentSecurityStatus() {
        // Once stale, the session stays stale. This comes before the error is thrown, so the 401
        // meets a session that is no longer current.
        isSessionStale ||= status.isRenewed === true;
        if (status.statusError) throw status.statusError;
        // The lock lasts until 2999, so it holds whenever the tests run. Without a `statusCode`,
        // the envelope gets code 0.
        return answer(
          {
            pinConfigured: pin !== undefined,
            pinLockedUntil: isLocked ? '2999-01-01T00:00:00Z' : null,
            strongAuthReady: pin !== undefined || keys.length > 0,
            biometricCredentials: keys,
          },
          status.statusCode,
        );
      },
      createBiometricGateChallenge: () => answer({ challengeId: 'c', payloadBase64Url: 'cGF5' }),
      verifyBiometricGateChallenge: (_answer, caller) => proof(caller),
      async verifyPaymentSecurityPin(typed, caller) {
        // Wrong PINs are noted as well; one that is missing from `asked` never got to the server.
        asked.push(`PIN ${typed}`);
        if (typed !== pin) throw wrongPin;
        return proof(caller);
      },
    },
  });
  const screen = createScreenAuthorization({
    authorizeDirectPayment,
    // Keeps the screen's hook so that a test can sign out. The session turns stale first, so
    // whatever the hook sets off already finds it ended.
    registerLogoutHook: (hook) => {
      signOut = () => {
        isSessionStale = true;
        hook();
      };
      return () => {};
    },
    getPromptText: () => 'Ready to pay',
  });
  const close = screen.start();

  async function typePin(typed: string) {
    // The question comes up only after the security status was read and, with a key on this
    // device, after the finger has failed.
    await until(() => screen.getSnapshot().phase === 'asking');
    screen.submitPin(typed);
  }
  const pay = (amount = '1.00') => screen.authorize(session, { paymentRequest: paymentOf(amount) });
  // `signOut` is wrapped because the variable is assigned when the screen registers its hook; the
  // wrapper looks it up at the call.
  return { screen, asked, pay, typePin, close, signOut: () => signOut() };
}

/**
 * Steps through at most 100 promise turns, so a state that never comes fails the test instead of
 * hanging it.
 */
async function until(isTrue: () => boolean) {
  for (let turn = 0; turn < 100 && !isTrue(); turn += 1) await Promise.resolve();
  expect(isTrue()).toBe(true);
}

// Without any proof the result is `true`, not an authorization. A locked PIN doesn't matter while
// the key works.
test.each<[string, Account, unknown, string[]]>([
  ['without any proof', {}, true, []],
  ['with its key before its PIN', { pin: '111111', keys: [ownKey] }, 'for 1.00', ['finger']],
  [
    'with its key while its PIN is locked',
    { pin: '111111', isLocked: true, keys: [ownKey] },
    'for 1.00',
    ['finger'],
  ],
])('an account pays %s', async (_name, account, proof, questions) => {
  const { pay, asked } = openScreen(account);
  expect(await pay()).toBe(proof);
  expect(asked).toEqual(questions);
});

// With a locked PIN and a failed finger, the lock is what gets reported. A 503 becomes
// SECURITY_STATUS_UNAVAILABLE, while a lost connection keeps its own message.
test.each<[string, Account, string]>([
  ['has its only key elsewhere', { keys: [otherKey] }, 'BIOMETRIC_UNAVAILABLE'],
  ['has no PIN and a stranger at hand', { keys: [ownKey], isStranger: true }, 'Not recognised'],
  ['has a locked PIN', { pin: '111111', isLocked: true }, 'PAYMENT_PIN_LOCKED'],
  [
    'has a locked PIN and a stranger at hand',
    { pin: '111111', isLocked: true, keys: [ownKey], isStranger: true },
    'PAYMENT_PIN_LOCKED',
  ],
  ['may need proofs that nobody could tell', { statusCode: 7 }, 'SECURITY_STATUS_UNAVAILABLE'],
  [
    'may need proofs that the server can’t read',
    { statusError: apiError('db down', undefined, 503) },
    'SECURITY_STATUS_UNAVAILABLE',
  ],
  ['has no network', { statusError: new Error('No connection') }, 'No connection'],
  [
    'asks with a token that is renewed meanwhile',
    { statusError: apiError('Session expired', undefined, 401), isRenewed: true },
    'SESSION_CHANGED', // and is tried again with the new one
  ],
  ['gets a yes without a proof', { keys: [ownKey], isTerse: true }, 'SECURITY_VERIFY_UNAVAILABLE'],
])('an account pays nothing when it %s', async (_name, account, failure) => {
  await expect(openScreen(account).pay()).rejects.toThrow(failure);
});

test('a finger that is not recognised leads to the PIN, and a wrong PIN to another try', async () => {
  const { screen, pay, asked, typePin } = openScreen({
    pin: '111111',
    keys: [ownKey],
    isStranger: true,
  });
  const proof = pay();
  await typePin('222222');
  // Four digits count as a wrong try but are not sent: the question moves on to attempt 3, and
  // `asked` holds only the two PINs of six digits.
  await typePin('1111');
  await until(() => screen.getSnapshot().phase === 'asking');
  expect(screen.getSnapshot()).toEqual({ phase: 'asking', attempt: 3, wasWrong: true });
  await typePin('111111');
  expect(await proof).toBe('for 1.00');
  expect(asked).toEqual(['finger', 'PIN 222222', 'PIN 111111']);
  expect(screen.getSnapshot().phase).toBe('hidden');
});

test('a second tap shares the question, another amount takes its place', async () => {
  const { pay, typePin, asked } = openScreen({ pin: '111111' });
  const taps = [pay(), pay()];
  const other = pay('2.00');
  // The payment of 2.00 takes the question over, so both taps for 1.00 end with `false` rather
  // than an error.
  expect(await Promise.all(taps)).toEqual([false, false]);
  const again = pay('2.00');
  await typePin('111111');
  // One PIN settles both calls for 2.00, since the second joined the question that was already
  // open.
  expect(await Promise.all([other, again])).toEqual(['for 2.00', 'for 2.00']);
  expect(asked).toEqual(['PIN 111111']);
});

test.each<[string, (opened: ReturnType<typeof openScreen>) => void]>([
  ['the person gives up', ({ screen }) => screen.cancel()],
  ['the person signs out', ({ signOut }) => signOut()],
  ['the screen closes', ({ close }) => close()],
])('nothing is paid once %s, not even while the PIN is checked', async (_name, end) => {
  const opened = openScreen({ pin: '111111' });
  const proof = opened.pay();
  // The PIN is right, so only the ending that follows can turn the proof into `false`.
  await opened.typePin('111111');
  end(opened);
  // Read without waiting: the question has to vanish at once, not when the check of the PIN comes
  // back.
  expect(opened.screen.getSnapshot().phase).toBe('hidden');
  expect(await proof).toBe(false);
});
