import { isUuid } from '@tavrin/shared-domain';

import { settleWithin } from '@/loading/settleWithin';
import { isAcceptedCode } from '@/services/api/accepted';
import { endsDoubt } from '@/services/api/moneyAnswer';
import type { MatrixClientBinding } from '@/services/matrix';
import type { FinancialSession } from '@/session/types';

import { attemptsAfter } from '../intents/attempts';
import { copyOf } from '../intents/copyOf';
import { createLock } from '../intents/createLock';
import {
  forgetIntents,
  type IntentBook,
  openIntentBook,
  type Payer,
} from '../intents/openIntentBook';
import { markInDoubt } from '../intents/markInDoubt';
import { isGivenUp, proveAnew } from '../intents/proveAnew';
import { check } from './check';
import { directIntentFormat, type DirectTransferIntentRecord } from './directIntentFormat';
import { DirectTransferIntentError } from './DirectTransferIntentError';
import { doubtOf, isInDoubt, isRefused, isTold } from './doubts';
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

/**
 * To be called when a person asks for a payment that still needs something before `confirm`. They can't
 * have known of what is shown after that.
 */
function takeTurn(): number {
  asked += 1;
  return asked;
}

/** A call with the account's payments open. */
type Call = {
  session: FinancialSession;
  book: IntentBook<DirectTransferIntentRecord>;
  /** Gives the session as it is now, and fails once account or server have changed. Belongs after every
   * wait before a request; what a request has done is saved and given back all the same. */
  assertCurrent(): Promise<FinancialSession>;
};

/**
 * Pays chat friends, and never twice: once the person has proved that they pay, a payment is stored with
 * a key of its own, and each further attempt carries the same key. Then the chat room is told.
 */
export function createDirectTransferIntentService({
  storage,
  presentSession,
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
      const present = await presentSession(session);
      check(present !== null, 'SESSION_CHANGED');
      assertServer();
      return present;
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

  /**
   * Everything that comes before the request which moves money: the person proves that they pay, and the
   * payment is stored as one in doubt.
   */
  async function prepare(
    { book, assertCurrent }: Call,
    record: DirectTransferIntentRecord,
    authorize: Authorize,
  ) {
    const { recipientId, tokenAddress, amount, idempotencyKey } = record.request;
    const authorization = await proveAnew(await assertCurrent(), presentSession, (session) =>
      authorize(
        { kind: 'CHAT_TRANSFER', key: idempotencyKey, tokenAddress, target: recipientId, amount },
        session,
      ),
    );
    check(Boolean(authorization), 'AUTHORIZATION_CANCELLED');
    await assertCurrent();
    const save = (attempts: number) => book.save({ ...record, attempts });
    const undo = () => book.save({ ...record, attempts: doubtOf(record) ?? 'REFUSED' });
    const payer = await markInDoubt({ save, undo, assertCurrent });
    return { payer, proof: typeof authorization === 'string' ? authorization : undefined };
  }

  /**
   * Pays with the key that is stored, once the person has proved that they pay. Fails with
   * `ACCEPTANCE_UNCERTAIN` where it may have been paid, and with any other error where it hasn't.
   */
  async function pay(call: Call, record: DirectTransferIntentRecord, authorize: Authorize) {
    const { book } = call;
    const doubt = doubtOf(record);
    const { payer, proof } = await prepare(call, record, authorize).catch((error) => {
      if (doubt === undefined || isGivenUp(error)) throw error;
      throw new DirectTransferIntentError('ACCEPTANCE_UNCERTAIN', error);
    });
    const sentAt = Date.now(); // the phone may have slept since
    const { code, data } = await submit(copyOf(record.request), proof, payer).catch(
      async (error) => {
        const isOver = endsDoubt(error, doubt);
        const attempts = isOver ? 'REFUSED' : attemptsAfter(error, sentAt, doubt);
        await book.save({ ...record, attempts }).catch(() => {}); // else it stays in doubt
        // It may have been paid: by this request or, however clear the no to it is, by one before.
        check(attempts === 'REFUSED', 'ACCEPTANCE_UNCERTAIN');
        throw error;
      },
    );
    const operationId: unknown = data?.operationId;
    const isAccepted =
      isAcceptedCode(code) && typeof operationId === 'string' && operationId !== '';
    check(isAccepted, 'ACCEPTANCE_UNCERTAIN');
    const accepted: KnownIntent = {
      ...record,
      attempts: undefined,
      stage: 'ACCEPTED',
      operationId,
      messageState: 'PENDING',
      isSeen: false,
    };
    await show(book, [accepted]).catch(() => check(false, 'ACCEPTANCE_UNCERTAIN'));
    // The money is on its way, whatever has become of the session meanwhile; the message can be sent again.
    return announce(call, accepted).catch(() => accepted);
  }

  async function announce(
    call: Call,
    record: KnownIntent,
    binding?: MatrixClientBinding,
  ): Promise<DirectTransferIntentRecord> {
    const { book, assertCurrent } = call;
    check(binding?.isCurrent() !== false, 'SESSION_CHANGED');
    if (record.messageState === 'SENT') return record;
    const session = await assertCurrent();
    const sending = sendMessage(copyOf(record), session, binding).then(() => true);
    const isSent = await settleWithin(sending, MESSAGE_LIMIT_MS, false);
    if (!isSent) throw new Error('DIRECT_TRANSFER_MESSAGE_TIMEOUT');
    const announced = { ...record, messageState: 'SENT' as const };
    await show(book, [announced]).catch(() => {}); // sent once more, it stays one message
    return announced;
  }

  /** The record as it has ended, or null while the server gives no final answer. */
  async function findEnd({ assertCurrent }: Call, record: KnownIntent) {
    const answer = await verify(expectedTransfer(record), await assertCurrent());
    await assertCurrent();
    const status = answer.data?.status;
    const isFinal = status === 'SUCCEEDED' || status === 'FAILED';
    if (!isFinal || !isVerified(record, answer)) return null;
    return { ...record, stage: 'TERMINAL' as const, terminalStatus: status };
  }

  /** Asks about all of them at once. Without an answer nothing is proved, and a payment stays open. */
  async function settle(call: Call, records: KnownIntent[]) {
    const ends = await Promise.all(
      records.map((record) => findEnd(call, record).catch(() => null)),
    );
    const known = ends.filter((end) => end !== null);
    if (known.length > 0) await call.book.saveAll(known).catch(() => {}); // the server says it again
  }

  return {
    takeTurn,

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
      { authorize, acknowledgeUnresolved, turn = takeTurn() }: DirectTransferConfirmOptions,
    ): Promise<DirectTransferIntentRecord> {
      const session = copyOf(given);
      const { draft, amountCents, fingerprint } = normalizeDirectTransferDraft(input);
      const { baseUrl } = session.environment;

      return withBook(session, async (call) => {
        const { book, assertCurrent } = call;
        const isEqual = (record: DirectTransferIntentRecord) => record.fingerprint === fingerprint;
        const ofThisServer = () =>
          book.all().filter(({ backend = baseUrl }) => backend === baseUrl);
        const earlier = ofThisServer().find((record) => isEqual(record) && isOpen(record));
        if (earlier) checkServer(call, earlier);
        await settle(call, ofThisServer().filter(isOpen).filter(isKnown));

        // Whoever asked before they could see an equal payment gets to see it, and doesn't pay again.
        const unseen = ofThisServer().find(
          (record) =>
            isEqual(record) &&
            isKnown(record) &&
            record.terminalStatus !== 'FAILED' &&
            (shownAfter.get(record.idempotencyKey) ?? 0) >= turn,
        );
        if (unseen) return unseen;

        const inDoubt = ofThisServer().find((record) => isEqual(record) && isInDoubt(record));
        if (inDoubt) return pay(call, inDoubt, authorize);

        // An equal one may be all that the person wants, whatever words it has carried. Others matter only
        // until they have been seen.
        const isAlike = ({ request, amountCents: cents }: DirectTransferIntentRecord) =>
          request.recipientId === draft.recipientId &&
          request.tokenAddress === draft.tokenAddress &&
          cents === amountCents;
        const unresolved = ofThisServer().filter(
          (record) =>
            isInDoubt(record) ||
            (record.stage === 'ACCEPTED' && (isEqual(record) || !isTold(record))) ||
            (record.terminalStatus === 'SUCCEEDED' && isAlike(record) && !isTold(record)),
        );
        if (unresolved.length > 0) {
          const isAcknowledged = await acknowledgeUnresolved?.(copyOf(unresolved));
          check(isAcknowledged === true, 'UNRESOLVED_INTENT');
          await assertCurrent();
          const accepted = unresolved.filter((record) => isKnown(record) && !record.isSeen);
          await show(book, accepted.map(seen));
        }
        const refused = ofThisServer().find((record) => isEqual(record) && isRefused(record));
        return pay(call, refused ?? begin(book), authorize);
      });

      /** A payment that has never been tried. */
      function begin(book: Call['book']): DirectTransferIntentRecord {
        const idempotencyKey = randomKey();
        const isFresh = isUuid(idempotencyKey) && !book.find(idempotencyKey);
        check(isFresh, 'INVALID_REQUEST_KEY');
        return {
          idempotencyKey,
          fingerprint,
          backend: baseUrl,
          request: { ...draft, idempotencyKey },
          amountCents,
          stage: 'PREPARED',
          messageState: 'NONE',
          attempts: 'UNSENT',
        };
      }
    },

    /** Sends a payment again whose outcome is unknown. */
    retryMoney: async (
      given: FinancialSession,
      idempotencyKey: string,
      { authorize }: Pick<DirectTransferConfirmOptions, 'authorize'>,
    ): Promise<DirectTransferIntentRecord> =>
      withIntent(copyOf(given), idempotencyKey, async (call, record) =>
        record.stage === 'PREPARED' ? pay(call, record, authorize) : record,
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

    /** To be called once somebody has been shown that a payment was accepted: later ones are free of it. */
    async markSeen(given: FinancialSession, idempotencyKey: string): Promise<void> {
      const seenAfter = asked; // a slow chat may hold it up
      await withIntent(copyOf(given), idempotencyKey, async ({ book }, record) => {
        if (isKnown(record) && !record.isSeen) await show(book, [seen(record)], seenAfter);
        return record;
      });
    },

    /** Removes the account's payments from the device, once nobody works with them. */
    forget(payer: Payer, keepsOpen: boolean): Promise<void> {
      const format = directIntentFormat(payer);
      return lock(format.key, () => forgetIntents(storage, format, { keepsOpen }));
    },

    /** Asks the server for the final result of a payment that it has accepted. */
    reconcile: async (
      given: FinancialSession,
      idempotencyKey: string,
    ): Promise<DirectTransferIntentRecord> =>
      withIntent(copyOf(given), idempotencyKey, async (call, record) => {
        if (record.stage === 'TERMINAL' || !isKnown(record)) return record;
        const end = await findEnd(call, record);
        return end ? call.book.save(end) : record;
      }),
  };
}

export type DirectTransferIntentService = ReturnType<typeof createDirectTransferIntentService>;

const isOpen = (record: DirectTransferIntentRecord) =>
  record.stage !== 'TERMINAL' && !isRefused(record);

const seen = (record: DirectTransferIntentRecord) => ({ ...record, isSeen: true });

/** Saves what lets people see the outcome of payments, or that they have seen it. */
async function show(
  book: IntentBook<DirectTransferIntentRecord>,
  records: readonly DirectTransferIntentRecord[],
  seenAfter?: number,
) {
  try {
    if (records.length > 0) await book.saveAll(records);
  } finally {
    // A write that failed may have arrived.
    for (const { idempotencyKey } of records) shownAfter.set(idempotencyKey, seenAfter ?? asked);
  }
}

function checkServer({ session }: Call, { backend }: DirectTransferIntentRecord) {
  check(backend !== undefined, 'INTENT_ENVIRONMENT_UNKNOWN');
  check(backend === session.environment.baseUrl, 'ENVIRONMENT_CHANGED');
}
