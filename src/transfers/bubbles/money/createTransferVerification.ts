import { answerOf, isSessionMissing } from '@/loading/answerOf';
import { keepToAccount } from '@/loading/keepToAccount';
import { reuseEqual } from '@/loading/reuseEqual';
import { answered } from '@/services/api/answered';
import { getApiErrorStatus } from '@/services/api/apiError';
import type { verifyChatTransfer } from '@/services/api/chat';
import type { TransferVerification } from '@/services/api/types';
import type { FinancialSession, Runs } from '@/session';
import { createStore } from '@/store/createStore';

const MAX_REQUESTS = 24;
const PAUSE_MS = 5000;

/** What a message says about money that has moved. Nothing of it is shown. */
export type TransferClaim = {
  operationId: string;
  expectedAmountCents: string;
  /** Undefined while nobody knows yet, null when the room is no friend's. */
  peerUserId: string | null | undefined;
  roomId: string;
};

export type VerifiedTransfer =
  | { state: 'loading' }
  | { state: 'invalid' }
  | { state: 'failed' }
  | { state: 'pending' | 'succeeded'; transfer: TransferVerification };

const LOADING: VerifiedTransfer = { state: 'loading' };
const INVALID: VerifiedTransfer = { state: 'invalid' };

const isAmount = (text: unknown): text is string =>
  typeof text === 'string' && /^[0-9]+$/.test(text);

/** What the server's record makes of a message that names this amount. */
function judge(record: TransferVerification, expectedAmountCents: string): VerifiedTransfer {
  const { verified, status, amountCents, tokenAddress } = record;
  const isConfirmed =
    verified === true &&
    isAmount(amountCents) &&
    BigInt(amountCents) === BigInt(expectedAmountCents) &&
    /^0x[0-9a-f]{40}$/i.test(tokenAddress);
  if (!isConfirmed) return INVALID;
  if (status === 'FAILED') return { state: 'failed' };
  return { state: status === 'SUCCEEDED' ? 'succeeded' : 'pending', transfer: record };
}

type Dependencies = {
  runs: Runs<FinancialSession>;
  verify: typeof verifyChatTransfer;
  /** Records that can't change any more, for all bubbles. */
  lasting: Map<string, TransferVerification>;
};

/** Asks the server about a money message until it says how the transfer ended. */
export function createTransferVerification(
  claim: TransferClaim,
  { runs, verify, lasting }: Dependencies,
) {
  const { operationId, expectedAmountCents, peerUserId, roomId } = claim;
  const canBeTrue =
    operationId !== '' && roomId !== '' && peerUserId !== null && isAmount(expectedAmountCents);
  const store = createStore(canBeTrue ? LOADING : INVALID);
  let requests = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function ask(session: FinancialSession): Promise<TransferVerification> {
    const { userId, walletAddress, revision, token } = session;
    // With revision and token in it, no entry ever serves another sign-in.
    const key = JSON.stringify([
      ...[userId, walletAddress.toLowerCase(), revision, token],
      ...[roomId, peerUserId, operationId, expectedAmountCents],
    ]);
    const known = lasting.get(key);
    if (known) return known;
    const record = await answered(
      verify(
        { operationId, expectedAmountCents, peerUserId: peerUserId!, expectedRoomId: roomId },
        session,
      ),
    );
    if (isLasting(record)) lasting.set(key, record);
    return record;
  }

  const isLasting = (record: TransferVerification) =>
    record.verified === false ||
    ['succeeded', 'failed'].includes(judge(record, expectedAmountCents).state);

  async function poll(): Promise<void> {
    requests += 1;
    const answer = await answerOf(runs, ask);
    if (!answer) return; // another account's screens show, or the bubble is gone
    if ('error' in answer) {
      const isDenied = [404, 410].includes(getApiErrorStatus(answer.error) ?? 0);
      if (isDenied || isSessionMissing(answer.error)) return store.set(INVALID);
    } else {
      store.set(reuseEqual(store.getSnapshot(), judge(answer.data, expectedAmountCents)));
      if (isLasting(answer.data)) return;
    }
    if (requests < MAX_REQUESTS) timer = setTimeout(poll, PAUSE_MS);
    else if (store.getSnapshot() === LOADING) store.set(INVALID);
  }

  function reload() {
    clearTimeout(timer);
    requests = 0;
    return poll();
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** Gives the function that ends it. */
    start() {
      if (!canBeTrue || peerUserId === undefined) return () => {};
      const stop = keepToAccount(runs, {
        reload,
        forget: () => store.set(LOADING),
        hasFailed: () => store.getSnapshot() === INVALID,
      });
      return () => {
        clearTimeout(timer);
        stop();
      };
    },
  };
}
