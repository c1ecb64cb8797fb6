import { isUuid } from '@tavrin/shared-domain';

import { settleWithin } from '@/loading/settleWithin';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type { MatrixClientBinding } from '@/services/matrix';
import type { FinancialSession } from '@/session/types';

import { copyOf } from '../intents/copyOf';
import { createLock } from '../intents/createLock';
import { type IntentBook, openIntentBook } from '../intents/openIntentBook';
import { check } from './check';
import { directIntentFormat, type DirectTransferIntentRecord } from './directIntentFormat';
import { DirectTransferIntentError } from './DirectTransferIntentError';
import {
  type DirectTransferInput,
  normalizeDirectTransferDraft,
} from './normalizeDirectTransferDraft';
import type { DirectTransferConfirmOptions, DirectTransferIntentDependencies } from './types';
import { expectedTransfer, isKnown, isVerified, type KnownIntent } from './verifiedTransfer';

type Authorize = DirectTransferConfirmOptions['authorize'];

/** A chat server that never answers must not keep the account from paying. */
const MESSAGE_LIMIT_MS = 60_000;

// Shared by all services: two of them would otherwise write over each other's payments.
const lock = createLock();

// How many payments had been asked for when the outcome of one, by its key, could first be seen.
const shownAfter = new Map<string, number>();
let asked = 0;

/** A call with the account's payments open. */
type Call = {
  session: FinancialSession;
  book: IntentBook<DirectTransferIntentRecord>;
  /** Fails once account or server have changed. Belongs after every wait but one: the answer that
   * money has moved is saved before anything else. */
  assertCurrent(): Promise<void>;
};

/**
 * Pays chat friends, and never twice: once the person has proved that they pay, a payment is stored with
 * a key of its own, and each further attempt carries the same key. Then the chat room is told.
 */
export function createDirectTransferIntentService({
  storage,
  isCurrentSession,
  isCurrentEnvironment,
  randomKey,
  submit,
  verify,
  sendMessage,
}: DirectTransferIntentDependencies) {
  async function open(session: FinancialSession): Promise<Call> {
    const assertServer = () =>
      check(isCurrentEnvironment(session.environment), 'ENVIRONMENT_CHANGED');
    async function assertCurrent() {
      assertServer();
      check(await isCurrentSession(session), 'SESSION_CHANGED');
      assertServer();
    }
    const format = directIntentFormat(session);
    await assertCurrent();
    const book = await openIntentBook(storage, format);
    await assertCurrent();
    return { session, book, assertCurrent };
  }

  /** Does the work alone with the account's payments. */
  const withBook = <T>(session: FinancialSession, work: (call: Call) => Promise<T>): Promise<T> =>
    lock(directIntentFormat(session).key, async () => work(await open(session)));

  /** The same for one stored payment, which must be one of this server. */
  const withIntent = (
    session: FinancialSession,
    idempotencyKey: string,
    work: (call: Call, record: DirectTransferIntentRecord) => Promise<DirectTransferIntentRecord>,
  ) =>
    withBook(session, async (call) => {
      const record = call.book.find(idempotencyKey);
      check(record !== undefined, 'INTENT_NOT_FOUND');
      checkServer(call, record);
      return work(call, record);
    });

  async function authorized(record: DirectTransferIntentRecord, authorize: Authorize) {
    const { recipientId, tokenAddress, amount, idempotencyKey } = record.request;
    const authorization = await authorize({
      kind: 'CHAT_TRANSFER',
      key: idempotencyKey,
      tokenAddress,
      target: recipientId,
      amount,
    });
    check(Boolean(authorization), 'AUTHORIZATION_CANCELLED');
    return typeof authorization === 'string' ? authorization : undefined;
  }

  async function pay(call: Call, record: DirectTransferIntentRecord, authorization?: string) {
    const { session, book, assertCurrent } = call;
    await assertCurrent();
    checkServer(call, record);
    const { code, data } = await submit(copyOf(record.request), authorization, session).catch(
      (error) => {
        // The request may have arrived although its answer didn't.
        check(!isOutcomeUnknown(error), 'ACCEPTANCE_UNCERTAIN');
        throw error;
      },
    );
    const operationId: unknown = data?.operationId;
    const isAccepted = code === 0 && typeof operationId === 'string' && operationId !== '';
    check(isAccepted, 'ACCEPTANCE_UNCERTAIN');
    const accepted: KnownIntent = {
      ...record,
      stage: 'ACCEPTED',
      operationId,
      messageState: 'PENDING',
    };
    await book.save(accepted);
    await assertCurrent();
    try {
      return await announce(call, accepted);
    } catch (error) {
      if (error instanceof DirectTransferIntentError && error.code === 'SESSION_CHANGED') {
        throw error;
      }
      return accepted; // the money is on its way; the message can be sent again
    }
  }

  async function announce(
    call: Call,
    record: KnownIntent,
    binding?: MatrixClientBinding,
  ): Promise<DirectTransferIntentRecord> {
    const { session, book, assertCurrent } = call;
    check(binding?.isCurrent() !== false, 'SESSION_CHANGED');
    if (record.messageState === 'SENT') return record;
    await assertCurrent();
    const sending = sendMessage(copyOf(record), session, binding).then(() => true);
    const isSent = await settleWithin(sending, MESSAGE_LIMIT_MS, false);
    if (!isSent) throw new Error('DIRECT_TRANSFER_MESSAGE_TIMEOUT');
    await assertCurrent();
    const announced = await show(book, { ...record, messageState: 'SENT' });
    await assertCurrent();
    return announced;
  }

  /** The record as it has ended, or null while the server gives no final answer. */
  async function findEnd({ session, assertCurrent }: Call, record: KnownIntent) {
    const answer = await verify(expectedTransfer(record), session);
    await assertCurrent();
    const status = answer.data?.status;
    const isFinal = status === 'SUCCEEDED' || status === 'FAILED';
    if (!isFinal || !isVerified(record, answer)) return null;
    return { ...record, stage: 'TERMINAL' as const, terminalStatus: status };
  }

  /** Asks about all of them at once. Without an answer nothing is proved, and a payment stays open. */
  async function settle(call: Call, records: KnownIntent[]) {
    const ends = await Promise.all(
      records.map((record) =>
        findEnd(call, record).catch((error) => {
          if (error instanceof DirectTransferIntentError) throw error;
          return null;
        }),
      ),
    );
    for (const end of ends) {
      if (end) await saveEnd(call, end);
    }
  }

  async function saveEnd({ book, assertCurrent }: Call, end: KnownIntent) {
    const saved = await (end.messageState === 'SENT' ? book.save(end) : show(book, end));
    await assertCurrent();
    return saved;
  }

  return {
    /** All payments of the account, oldest first, those of the other server included. */
    async list(given: FinancialSession): Promise<DirectTransferIntentRecord[]> {
      const { book } = await open(copyOf(given)); // only reads, so it needn't wait for its turn
      return [...book.all()];
    },

    /**
     * Pays. An equal payment that is still open is gone on with, or comes back as it is when the server
     * has it already: then `authorize` isn't called.
     */
    async confirm(
      given: FinancialSession,
      input: DirectTransferInput,
      { authorize, acknowledgeUnresolved }: DirectTransferConfirmOptions,
    ): Promise<DirectTransferIntentRecord> {
      const session = copyOf(given);
      const { draft, amountCents, fingerprint } = normalizeDirectTransferDraft(input);
      const { baseUrl } = session.environment;
      asked += 1;
      const turn = asked;

      return withBook(session, async (call) => {
        const { book, assertCurrent } = call;
        const openIntents = () =>
          book
            .all()
            .filter(({ stage, backend = baseUrl }) => stage !== 'TERMINAL' && backend === baseUrl);

        const earlier = openIntents().find((record) => record.fingerprint === fingerprint);
        if (earlier) checkServer(call, earlier);
        if (earlier && isKnown(earlier)) {
          await settle(call, [earlier]);
          if (book.find(earlier.idempotencyKey) === earlier) return earlier;
        }
        // Whoever asked before they could see a success gets to see it, and doesn't pay again.
        const unseen = book
          .all()
          .find(
            (record) =>
              record.terminalStatus === 'SUCCEEDED' &&
              record.fingerprint === fingerprint &&
              record.backend === baseUrl &&
              (shownAfter.get(record.idempotencyKey) ?? 0) >= turn,
          );
        if (unseen) return unseen;
        if (earlier?.stage === 'PREPARED') {
          const proof = await authorized(earlier, authorize);
          return pay(call, earlier, proof);
        }

        // How these have ended stands in the chat, though this device may not have asked yet.
        await settle(
          call,
          openIntents()
            .filter(isKnown)
            .filter(({ messageState }) => messageState === 'SENT'),
        );
        const unresolved = openIntents();
        if (unresolved.length > 0) {
          const isAcknowledged = await acknowledgeUnresolved?.(copyOf(unresolved));
          check(isAcknowledged === true, 'UNRESOLVED_INTENT');
          await assertCurrent();
        }
        const idempotencyKey = randomKey();
        const isFresh = isUuid(idempotencyKey) && !book.find(idempotencyKey);
        check(isFresh, 'INVALID_REQUEST_KEY');
        const record: DirectTransferIntentRecord = {
          idempotencyKey,
          fingerprint,
          backend: baseUrl,
          request: { ...draft, idempotencyKey },
          amountCents,
          stage: 'PREPARED',
          messageState: 'NONE',
        };
        const proof = await authorized(record, authorize);
        await assertCurrent();
        await book.save(record);
        return pay(call, record, proof);
      });
    },

    /** Sends a payment again whose outcome is unknown. */
    retryMoney: async (
      given: FinancialSession,
      idempotencyKey: string,
      { authorize }: Pick<DirectTransferConfirmOptions, 'authorize'>,
    ): Promise<DirectTransferIntentRecord> =>
      withIntent(copyOf(given), idempotencyKey, async (call, record) =>
        record.stage === 'PREPARED'
          ? pay(call, record, await authorized(record, authorize))
          : record,
      ),

    /** Tells the chat room again, without moving money. */
    retryMessage: async (
      given: FinancialSession,
      idempotencyKey: string,
      binding?: MatrixClientBinding,
    ): Promise<DirectTransferIntentRecord> =>
      withIntent(copyOf(given), idempotencyKey, async (call, record) => {
        check(isKnown(record), 'OPERATION_UNKNOWN');
        return announce(call, record, binding);
      }),

    /** Asks the server for the final result of a payment that it has accepted. */
    reconcile: async (
      given: FinancialSession,
      idempotencyKey: string,
    ): Promise<DirectTransferIntentRecord> =>
      withIntent(copyOf(given), idempotencyKey, async (call, record) => {
        if (record.stage === 'TERMINAL' || !isKnown(record)) return record;
        const end = await findEnd(call, record);
        return end ? saveEnd(call, end) : record;
      }),
  };
}

export type DirectTransferIntentService = ReturnType<typeof createDirectTransferIntentService>;

/** Saves what lets people see the outcome of a payment. */
async function show(
  book: IntentBook<DirectTransferIntentRecord>,
  record: DirectTransferIntentRecord,
) {
  try {
    return await book.save(record);
  } finally {
    shownAfter.set(record.idempotencyKey, asked); // a write that failed may have arrived
  }
}

function checkServer({ session }: Call, { backend }: DirectTransferIntentRecord) {
  check(backend !== undefined, 'INTENT_ENVIRONMENT_UNKNOWN');
  check(backend === session.environment.baseUrl, 'ENVIRONMENT_CHANGED');
}
