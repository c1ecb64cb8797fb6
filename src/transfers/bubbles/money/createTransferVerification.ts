import { answerOf } from '@/loading/answerOf';
import { keepToAccount } from '@/loading/keepToAccount';
import { reuseEqual } from '@/loading/reuseEqual';
import { answered } from '@/services/api/answered';
import type { verifyChatTransfer } from '@/services/api/chatMoney';
import { listOf } from '@/services/api/listOf';
import type { getAsyncOperation, getPersonalTransactionsByHash } from '@/services/api/transactions';
import type { TransferVerification } from '@/services/api/types';
import type { FinancialSession, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { isDenied } from './isDenied';

const QUICK_REQUESTS = 24;
const PAUSE_MS = 5000;
const LONG_PAUSE_MS = 30_000;

/** What a message says about money that has moved. Nothing of it is shown. */
export type TransferClaim = {
  operationId: string;
  expectedAmountCents: string;
  /** Undefined while nobody knows yet, null when the room is no friend's. */
  peerUserId: string | null | undefined;
  roomId: string;
  /** The viewer's own message. */
  isOutgoing?: boolean;
};

export type VerifiedTransfer =
  | { state: 'loading' }
  /** Nobody can confirm it: the friendship has ended, or there never was one. */
  | { state: 'unavailable' }
  | { state: 'invalid' }
  | { state: 'failed' }
  | {
      state: 'pending' | 'succeeded';
      transfer: TransferVerification;
      /** When the viewer's wallet got it. */
      arrivedAt?: string;
    };

const LOADING: VerifiedTransfer = { state: 'loading' };
const UNAVAILABLE: VerifiedTransfer = { state: 'unavailable' };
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
  getOperation: typeof getAsyncOperation;
  getTransactions: typeof getPersonalTransactionsByHash;
  /** What can't change any more, for all bubbles. */
  lasting: Map<string, VerifiedTransfer>;
};

/** Asks the server about a money message until it says how the transfer ended. */
export function createTransferVerification(
  claim: TransferClaim,
  { runs, verify, getOperation, getTransactions, lasting }: Dependencies,
) {
  const { operationId, expectedAmountCents, peerUserId, roomId, isOutgoing = false } = claim;
  const isWellFormed = operationId !== '' && roomId !== '' && isAmount(expectedAmountCents);
  const canBeTrue = isWellFormed && peerUserId !== null;
  const store = createStore(canBeTrue ? LOADING : isWellFormed ? UNAVAILABLE : INVALID);
  let requests = 0;
  let isUnanswered = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  /**
   * The verification names neither payer nor time, so a friend could pass off any old payment between
   * the two as new money. The viewer's own wallet knows better.
   */
  async function findArrival(transfer: TransferVerification): Promise<VerifiedTransfer> {
    const { txHash } = await answered(getOperation(operationId));
    const rows = txHash ? await listOf(getTransactions(txHash)) : [];
    const arrival = rows.find(
      ({ direction, status }) => direction === 'in' && status === 'confirmed',
    );
    if (arrival) return { state: 'succeeded', transfer, arrivedAt: arrival.createdAt };
    const wasPaidByViewer = rows.some(({ direction }) => direction === 'out');
    return wasPaidByViewer ? INVALID : { state: 'pending', transfer };
  }

  async function ask(session: FinancialSession) {
    const { userId, walletAddress, revision, token } = session;
    // With revision and token in it, no entry ever serves another sign-in.
    const key = JSON.stringify([
      ...[userId, walletAddress.toLowerCase(), revision, token],
      ...[roomId, peerUserId, operationId, expectedAmountCents, isOutgoing],
    ]);
    const known = lasting.get(key);
    if (known) return { verified: known, isOver: true };
    const record = await answered(
      verify(
        { operationId, expectedAmountCents, peerUserId: peerUserId!, expectedRoomId: roomId },
        session,
      ),
    );
    const judged = judge(record, expectedAmountCents);
    const verified =
      judged.state === 'succeeded' && !isOutgoing ? await findArrival(record) : judged;
    // A record that contradicts itself may be mended; a denial stays one.
    const isClear = judged.state !== 'invalid' || record.verified === false;
    const isOver = isClear && verified.state !== 'pending';
    if (isOver) lasting.set(key, verified);
    return { verified, isOver };
  }

  async function poll(): Promise<void> {
    requests += 1;
    const answer = await answerOf(runs, ask);
    if (!answer) return; // another account's screens show, or the bubble is gone
    isUnanswered = 'error' in answer && !isDenied(answer.error);
    if ('data' in answer) {
      store.set(reuseEqual(store.getSnapshot(), answer.data.verified));
      if (answer.data.isOver) return;
    } else if (!isUnanswered) return store.set(INVALID);
    timer = setTimeout(poll, requests < QUICK_REQUESTS ? PAUSE_MS : LONG_PAUSE_MS);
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
        hasFailed: () => isUnanswered,
      });
      return () => {
        clearTimeout(timer);
        stop();
      };
    },
  };
}
