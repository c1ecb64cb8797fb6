import { createPolling } from '@/loading/createPolling';
import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import { apiError, isOutcomeUnknown, isUnjudged } from '@/services/api/apiError';
import type * as paymentSecurity from '@/services/api/paymentSecurity';
import type * as paymentSessions from '@/services/api/paymentSessions';
import type { ApiEnvelope, PaymentSession } from '@/services/api/types';
import type { AccountOwner, Run, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { securityStatusFrom } from '../authorization/securityStatusFrom';
import type { DeviceKey, ProofOwner } from '../deviceKey/createDeviceKey';
import {
  classifyPaymentErrorCode,
  type PaymentErrorCode,
} from '../public/classifyPaymentErrorCode';
import { mayBeDone } from '../sessions/mayBeDone';
import { readUntilAnswered } from '../sessions/readUntilAnswered';

export type PayersAnswer = 'approve' | 'reject';

export type Approval =
  | { phase: 'loading' }
  /** Nobody could say whether there is such a request. */
  | { phase: 'unanswered'; error: unknown }
  /** Without an error, the request is no longer there for this person. */
  | { phase: 'failed'; error?: unknown }
  | {
      phase: 'ready';
      request: PaymentSession;
      /** What the payer is asked for before money moves. */
      asks?: 'confirmation' | 'pin';
      pinError?: unknown;
      /** On its way to the server. */
      sending?: PayersAnswer;
      failure?: { answer: PayersAnswer; error: unknown };
    }
  | { phase: 'answered'; answer: PayersAnswer };

type ApprovalEnd = Extract<Approval, { phase: 'answered' | 'failed' }>;

/** What has become of a request, as its payer should read it; null while it can still be answered. */
function endOf(status: PaymentSession['status']): ApprovalEnd | null {
  switch (status) {
    case 'AUTHORIZED':
    case 'PROCESSING':
    case 'SUCCEEDED':
    case 'FAILED': // only a payment that was approved can fail
      return { phase: 'answered', answer: 'approve' };
    case 'REJECTED':
      return { phase: 'answered', answer: 'reject' };
    case 'EXPIRED':
      return { phase: 'failed', error: apiError('', 'PAYMENT_SESSION_EXPIRED', 410) };
    default:
      return null;
  }
}

/** How the payer can prove a payment on this device. */
type Factors = { credentialId?: string; hasPin: boolean };

type Dependencies = {
  runs: Runs;
  deviceKey: Pick<DeviceKey, 'findDeviceBiometricCredential' | 'approveSessionWithBiometric'>;
  server: Pick<
    typeof paymentSecurity & typeof paymentSessions,
    | 'getPaymentSession'
    | 'getPaymentSecurityStatus'
    | 'approvePaymentSession'
    | 'rejectPaymentSession'
  >;
  getPromptText: () => string;
};

const PIN_REFUSALS: readonly (PaymentErrorCode | null)[] = [
  'PAYMENT_PIN_INVALID',
  'PAYMENT_PIN_LOCKED',
];

/** After these the payer may still pay with their PIN. */
const KEY_REFUSALS: readonly (PaymentErrorCode | null)[] = [
  'PAYMENT_BIOMETRIC_CREDENTIAL_INVALID',
  'PAYMENT_AUTH_CHALLENGE_EXPIRED',
  'PAYMENT_AUTH_CHALLENGE_REPLAYED',
  'PAYMENT_SIGNATURE_INVALID',
  'PAYMENT_REQUEST_MISMATCH',
];

/**
 * A merchant's request for a payment, and the payer's one answer to it. The request belongs to the
 * session that opened it: with a renewed token it is read anew, unseen, and another account ends it. While
 * an answer is on its way a new token changes nothing. Money may move then, and the payer has to learn of it.
 */
export function createPaymentApproval(sessionId: string, dependencies: Dependencies) {
  const { runs, deviceKey, server, getPromptText } = dependencies;
  const store = createStore<Approval>({ phase: 'loading' });
  let isOpen = false;
  let stopListening = () => {};
  let stopFollowing = () => {};
  let run: Run;
  let payer: ProofOwner;
  let factors: Promise<Factors> | undefined;

  function end() {
    stopListening();
    stopFollowing();
    store.set({ phase: 'failed' });
  }

  /** Reads the request. Until the answer is there, the payer goes on with what they see. */
  async function open() {
    stopListening();
    factors = undefined;
    const begun = await runs.begin();
    if (!isOpen) return;
    run = begun;
    if (!run.owner) return end();
    // Not before: the end of the sign-in that the run has waited for looks like a change.
    stopListening = runs.subscribe(onSessionChange);
    await load(run, run.owner);
  }

  function getReady() {
    const shown = store.getSnapshot();
    return shown.phase === 'ready' ? shown : undefined;
  }
  const isAnswering = () => getReady()?.sending !== undefined;

  function change(changes: Partial<Extract<Approval, { phase: 'ready' }>>) {
    const shown = getReady();
    if (shown) store.set({ ...shown, ...changes });
  }

  function onSessionChange(what: 'account' | 'renewed') {
    if (what === 'account') end();
    else if (!isAnswering() && store.getSnapshot().phase !== 'answered') void open();
  }

  /** Its answer counts for the run that asked: it may come after that of the next one. */
  async function load({ environment, isCurrent }: Run, { token }: AccountOwner) {
    payer = { token, environment, isCurrent };
    try {
      const request = await answered(server.getPaymentSession(sessionId, payer));
      if (!(await isCurrent()) || isAnswering()) return;
      const end = endOf(request.status);
      if (end) return store.set(end);
      store.set({ ...getReady(), phase: 'ready', request });
      if (request.riskLevel === 'STRONG_AUTH') readFactors().catch(() => {}); // a press asks again
    } catch (error) {
      const isUnanswered = isOutcomeUnknown(error);
      const isKept = isAnswering() || (getReady() && isUnanswered);
      if (!(await isCurrent()) || isKept) return;
      store.set({ phase: isUnanswered ? 'unanswered' : 'failed', error });
    }
  }

  function readFactors(): Promise<Factors> {
    async function read() {
      const status = await securityStatusFrom(server.getPaymentSecurityStatus(payer));
      const own = await deviceKey.findDeviceBiometricCredential(status.biometricCredentials);
      return { credentialId: own?.id, hasPin: status.pinConfigured === true };
    }
    factors ??= read().catch((error) => {
      factors = undefined;
      throw error;
    });
    return factors;
  }

  /** An answer on its way still counts. */
  const stopAsking = () => change({ asks: undefined });

  const askForPin = () => change({ asks: 'pin', pinError: undefined, sending: undefined });

  const refuse = (error: unknown) =>
    change({ asks: undefined, sending: undefined, failure: { answer: 'approve', error } });

  const readRequest = () => server.getPaymentSession(sessionId);

  /** The end that the request has found in spite of a failure, from here or from another phone. */
  async function findEnd(error: unknown): Promise<ApprovalEnd | null> {
    if (!mayBeDone(error)) return null;
    stopAsking(); // this may take long, and only the page says that it does
    const request = await readUntilAnswered(readRequest, { isWanted: () => isOpen });
    return request && endOf(request.status);
  }

  /** An answer that broke off may reach the server after the page has read that there was none. */
  function followLateOne() {
    const polling = createPolling(() => answered(readRequest()), {
      isOver: ({ status }) => endOf(status) !== null,
    });
    stopFollowing = polling.start(({ status }) => {
      const end = endOf(status);
      if (end) store.set(end);
    });
  }

  /** Gives the failure, if there is one and the payer can still do something about it. */
  async function send(answer: PayersAnswer, sending: Promise<ApiEnvelope<unknown>>) {
    stopFollowing();
    change({ sending: answer });
    const failure = await accepted(sending).then(
      () => null,
      (error: unknown) => ({ error }),
    );
    const end = failure ? await findEnd(failure.error) : { phase: 'answered' as const, answer };
    const staleness = await run.getStaleness();
    if (staleness === 'account' || staleness === 'overtaken') return null;
    if (end) store.set(end);
    else change({ sending: undefined });
    if (!end && isOpen && mayBeDone(failure?.error)) followLateOne();
    if (!end && staleness) void open();
    return end ? null : failure;
  }

  async function approve(approval: paymentSessions.PaymentApproval, { canUsePin = false } = {}) {
    const failure = await send('approve', server.approvePaymentSession(sessionId, approval, payer));
    if (!failure) return;
    const { error } = failure;
    const code = classifyPaymentErrorCode(error);
    const shown = store.getSnapshot();
    const isAskingForPin = shown.phase === 'ready' && shown.asks === 'pin'; // or it was cancelled
    if (isAskingForPin && PIN_REFUSALS.includes(code)) {
      change({ pinError: error });
    } else if (canUsePin && KEY_REFUSALS.includes(code)) {
      askForPin();
    } else {
      refuse(error);
    }
  }

  /** For waits in which nothing was sent yet: with a renewed token the payer's press counts anew. */
  async function isUnchanged() {
    const staleness = await run.getStaleness();
    if (staleness === 'renewed') {
      change({ sending: undefined });
      await open();
      pressApprove();
    }
    return staleness === null;
  }

  /** Has the payer prove the payment: with the key of this device, or else with the PIN. */
  async function prove() {
    change({ sending: 'approve' });
    const found = await readFactors().catch((error: unknown) => ({ error }));
    if (!(await isUnchanged())) return;
    if ('error' in found) return refuse(found.error);

    const { credentialId, hasPin } = found;
    if (credentialId) {
      const promptText = getPromptText();
      const approval = await deviceKey
        .approveSessionWithBiometric(sessionId, { credentialId, promptText }, payer)
        .catch((error: unknown) => ({ error }));
      if (!(await isUnchanged())) return;
      if (!('error' in approval)) return approve(approval, { canUsePin: hasPin });
      // Whatever went wrong, the PIN is the other way.
      if (!hasPin && isUnjudged(approval.error)) return refuse(approval.error);
    }
    if (hasPin) return askForPin();
    factors = undefined; // they may set one up and come back
    refuse(apiError('', 'PAYMENT_AUTH_NOT_CONFIGURED'));
  }

  /** The request, while it can be answered: the confirm sheet calls on every press. */
  function getOpenRequest() {
    const shown = store.getSnapshot();
    const isOpenRequest = shown.phase === 'ready' && !shown.sending && run.isLatest();
    return isOpenRequest ? shown.request : null;
  }

  /** Asks for what the server demands of this payment. */
  function pressApprove() {
    const request = getOpenRequest();
    if (!request) return;
    if (request.riskLevel === 'STRONG_AUTH') void prove();
    else change({ asks: 'confirmation' });
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    start() {
      isOpen = true;
      store.set({ phase: 'loading' });
      void open();
      return () => {
        isOpen = false;
        stopListening();
        stopFollowing();
        runs.cancel();
      };
    },

    /** Asks again without a sign of it, after a question that got no answer. */
    reload: open,

    /** The same for a press. */
    refresh() {
      store.set({ phase: 'loading' });
      return open();
    },

    approve: pressApprove,

    confirm() {
      if (getOpenRequest()) void approve({ method: 'CONFIRM' });
    },

    submitPin(pin: string) {
      if (getOpenRequest()) void approve({ method: 'PIN', pin });
    },

    reject() {
      if (!getOpenRequest()) return;
      void send('reject', server.rejectPaymentSession(sessionId, payer)).then((failure) => {
        if (failure) change({ failure: { answer: 'reject', ...failure } });
      });
    },

    stopAsking,
  };
}
