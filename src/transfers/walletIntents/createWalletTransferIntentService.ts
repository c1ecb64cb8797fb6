import { isUuid } from '@tavrin/shared-domain';

import { centsToDisplay } from '@/i18n/amounts';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type { FinancialSession } from '@/session/types';

import { attemptsAfter } from '../intents/attempts';
import { copyOf } from '../intents/copyOf';
import { createLock } from '../intents/createLock';
import { forgetIntents, type IntentBook, openIntentBook } from '../intents/openIntentBook';
import { markInDoubt } from '../intents/markInDoubt';
import { isGivenUp, proveAnew } from '../intents/proveAnew';
import { check, checkIdentifier } from './checks';
import { doubtOf, isLongAgo, isRefused, isUnheardOf, madeAt, refused } from './doubts';
import { acceptedAs, expectedOperation, withOutcome } from './expectedOperation';
import {
  normalizeWalletTransferDraft,
  type WalletTransferDraft,
} from './normalizeWalletTransferDraft';
import { orderFor } from './orderFor';
import type { WalletTransferIntentDependencies, WalletTransferOptions } from './types';
import { WalletTransferIntentError } from './WalletTransferIntentError';
import { walletIntentFormat, type WalletTransferIntentRecord } from './walletIntentFormat';
import { captured, type PayerScope, type WalletTransferScope } from './walletTransferScope';

export type WalletTransferIntentService = ReturnType<typeof createWalletTransferIntentService>;

// Shared by all services: two of them would otherwise write over each other's payments.
const lock = createLock();
const running = new Map<string, Promise<WalletTransferIntentRecord>>();

/** A call with the account's payments open. */
type Call = {
  scope: WalletTransferScope;
  book: IntentBook<WalletTransferIntentRecord>;
  /** Gives the session as it is now, and fails once account, server or screen have changed. Belongs after
   * every wait before a request; what a request has done is saved and given back all the same. */
  assertCurrent(): Promise<FinancialSession>;
  /** The part of it that is known at once, for the moment before a request leaves. */
  assertActive(): void;
};

/**
 * Pays from the personal wallet, and never twice: a payment is stored with a key of its own before
 * anything is sent, and each further attempt carries the same key.
 */
export function createWalletTransferIntentService({
  storage,
  presentSession,
  isCurrentEnvironment,
  randomKey,
  ...server
}: WalletTransferIntentDependencies) {
  function checksOf(scope: WalletTransferScope, isActive: () => boolean = () => true) {
    const assertEnvironment = () =>
      check(isCurrentEnvironment(scope.environment), 'ENVIRONMENT_CHANGED');
    return {
      assertActive() {
        assertEnvironment();
        check(isActive(), 'WORKFLOW_CHANGED');
      },
      async assertCurrent() {
        assertEnvironment();
        const session = await presentSession(copyOf(scope.session));
        check(session !== null, 'SESSION_CHANGED');
        assertEnvironment();
        check(isActive(), 'WORKFLOW_CHANGED');
        return session;
      },
    };
  }

  /** Does the work alone with the account's payments. Its result is the caller's own copy. */
  const withBook = <T>(
    scope: WalletTransferScope,
    isActive: (() => boolean) | undefined,
    work: (call: Call) => Promise<T>,
  ): Promise<T> => {
    const format = walletIntentFormat(scope);
    return lock(format.key, async () => {
      const checks = checksOf(scope, isActive);
      await checks.assertCurrent();
      const book = await openIntentBook(storage, format);
      await checks.assertCurrent();
      return copyOf(await work({ scope, book, ...checks }));
    });
  };

  /** The same call made twice, as by a double tap, is one call. */
  async function once(
    scope: WalletTransferScope,
    names: string[],
    work: () => Promise<WalletTransferIntentRecord>,
  ) {
    const { session, environment } = scope;
    const key = JSON.stringify([
      ...names,
      walletIntentFormat(scope).key,
      session.token,
      session.revision,
      environment.revision,
    ]);
    let result = running.get(key);
    if (!result) {
      result = work();
      running.set(key, result);
      const leave = () => void running.delete(key);
      result.then(leave, leave);
    }
    return copyOf(await result);
  }

  /** A payment that has never been tried. */
  function begin(book: Call['book'], draft: WalletTransferDraft): WalletTransferIntentRecord {
    const idempotencyKey = checkIdentifier(randomKey());
    check(!book.find(idempotencyKey), 'DUPLICATE_KEY');
    return { idempotencyKey, fingerprint: JSON.stringify(draft), draft, stage: 'PREPARED' };
  }

  function find({ book }: Call, idempotencyKey: string) {
    const record = book.find(idempotencyKey);
    check(record !== undefined, 'INTENT_NOT_FOUND');
    return record;
  }

  /** The payment as the server knows it. No answer proves nothing; whoever asked can ask again. */
  async function lookUp({ scope, assertActive }: Call, record: WalletTransferIntentRecord) {
    if (record.stage === 'TERMINAL' || isRefused(record)) return record;
    const doubt = doubtOf(record);
    if (record.stage !== 'ACCEPTED' && doubt === undefined) {
      // Whoever gave up at the PIN may still want to go on, but not for ever.
      return isLongAgo(madeAt(record)) ? refused(record) : record;
    }
    try {
      assertActive();
      const found = await server.verify(expectedOperation(record), copyOf(scope));
      const isLost = found.verified === false && doubt !== undefined && isLongAgo(doubt);
      return isLost ? refused(record) : withOutcome(record, found);
    } catch {
      return record;
    }
  }

  /** Asks the server what became of a payment. Without a clear answer the record stays as it is. */
  async function settle(call: Call, record: WalletTransferIntentRecord) {
    const known = await lookUp(call, record);
    // What can't be stored is true all the same, and the server says it again.
    if (known !== record) await call.book.save(known).catch(ignore);
    return known;
  }

  /**
   * Asks the server about all that is open, and gives those payments that may have been made without
   * anybody having seen it.
   */
  async function findUnseen(call: Call): Promise<WalletTransferIntentRecord[]> {
    const isOpen = (record: WalletTransferIntentRecord) =>
      record.stage !== 'TERMINAL' && !isRefused(record);
    const open = call.book.all().filter(isOpen);
    const known = await Promise.all(open.map((record) => lookUp(call, record)));
    const ended = known.filter((record) => !isOpen(record) && !isUnheardOf(record));
    if (ended.length > 0) await call.book.saveAll(ended);
    return known.filter(isUnheardOf);
  }

  async function createOrder(call: Call, record: WalletTransferIntentRecord) {
    const { scope, book, assertCurrent, assertActive } = call;
    const { draft, idempotencyKey } = record;
    await assertCurrent();
    assertActive();
    const request = copyOf({ ...draft, idempotencyKey });
    const answer = await server.createOrder(request, copyOf(scope)).catch(async (error) => {
      if (!isOutcomeUnknown(error)) await book.save(refused(record)).catch(ignore);
      throw error;
    });
    const order = orderFor(record, answer, scope.session.userId);
    const ready = await book.save({ ...record, stage: 'ORDER_READY', order, attempts: 'UNSENT' });
    await assertCurrent();
    return ready;
  }

  /**
   * Everything that comes before the request which moves money: the person accepts a new receiver and
   * proves that they pay, and the payment is stored as one in doubt. Null when they declined.
   */
  async function prepare(
    { scope, book, assertCurrent, assertActive }: Call,
    record: WalletTransferIntentRecord,
    options: WalletTransferOptions,
  ): Promise<{ payer: WalletTransferScope; proof?: string } | null> {
    const { draft, order, idempotencyKey } = record;
    if (order && order.targetAddress !== draft.targetAddress) {
      await assertCurrent();
      const isAccepted = await options.reconfirmReceiver?.(copyOf(record));
      await assertCurrent();
      if (isAccepted !== true) return null;
    }

    const authorization = await proveAnew(await assertCurrent(), presentSession, (session) => {
      assertActive();
      return options.authorize(copyOf({ ...scope, session }), {
        kind: draft.kind,
        key: order?.id ?? idempotencyKey,
        tokenAddress: draft.tokenAddress,
        target: order?.targetAddress ?? draft.targetAddress,
        amount: centsToDisplay(draft.amountCents),
      });
    });
    await assertCurrent();
    if (!authorization) return null;

    const save = (attempts: number) => book.save({ ...record, attempts });
    const session = await markInDoubt({ save, undo: () => book.save(record), assertCurrent });
    return {
      payer: copyOf({ ...scope, session }),
      proof: typeof authorization === 'string' ? authorization : undefined,
    };
  }

  /**
   * Pays with the key or order that is stored, once the person has proved that they pay. Fails with
   * `ACCEPTANCE_UNCERTAIN` where it may have been paid, and with any other error where it hasn't.
   */
  async function pay(
    call: Call,
    stored: WalletTransferIntentRecord,
    options: WalletTransferOptions,
  ): Promise<WalletTransferIntentRecord> {
    const { book, assertActive } = call;
    const { draft, idempotencyKey } = stored;
    let record = stored;
    if (isRefused(record)) record = await book.save({ ...record, attempts: 'UNSENT' });
    if (draft.kind === 'ORDER_PAYMENT' && !record.order) record = await createOrder(call, record);
    const { order } = record;
    const doubt = doubtOf(record);

    const ready = await prepare(call, record, options).catch((error) => {
      if (doubt === undefined || isGivenUp(error)) throw error;
      throw new WalletTransferIntentError('ACCEPTANCE_UNCERTAIN', error);
    });
    if (!ready) return record;

    assertActive();
    const sentAt = Date.now(); // the phone may have slept since
    const { payer, proof } = ready;
    const sending = order
      ? server.payOrder(order.id, payer, proof)
      : server.submitTransfer(copyOf({ ...draft, idempotencyKey }), payer, proof);
    const answer = await sending.catch(async (error) => {
      const attempts = attemptsAfter(error, sentAt, doubt);
      await book.save({ ...record, attempts }).catch(ignore);
      // It may have been paid: by this request or, however clear the no to it is, by one before.
      check(attempts === 'REFUSED', 'ACCEPTANCE_UNCERTAIN');
      throw error;
    });
    const isAccepted = isUuid(answer?.operationId) && typeof answer.status === 'string';
    check(isAccepted, 'ACCEPTANCE_UNCERTAIN');
    const accepted = acceptedAs(record, answer.operationId);
    await book.save(accepted).catch(() => check(false, 'ACCEPTANCE_UNCERTAIN'));
    return accepted; // the money is on its way, whatever has become of the session meanwhile
  }

  return {
    /** Starts a payment. Gives its record also when the person declined to prove that they pay. */
    async confirm(
      given: WalletTransferScope,
      input: WalletTransferDraft,
      options: WalletTransferOptions,
    ): Promise<WalletTransferIntentRecord> {
      const scope = captured(given);
      const draft = normalizeWalletTransferDraft(input);
      const fingerprint = JSON.stringify(draft);
      check(draft.sourceAddress === scope.session.walletAddress.toLowerCase(), 'SOURCE_MISMATCH');

      return once(scope, ['confirm', fingerprint], () =>
        withBook(scope, options.isActive, async (call) => {
          const { book, assertCurrent } = call;
          const unseen = await findUnseen(call);
          if (unseen.length > 0) {
            const isAcknowledged = await options.acknowledgeUnresolved?.(copyOf(unseen));
            check(isAcknowledged === true, 'UNRESOLVED_INTENT');
            await book.saveAll(unseen.map(seen));
          }
          await assertCurrent();
          const refusedBefore = book
            .all()
            .find((record) => record.fingerprint === fingerprint && isRefused(record));
          const record = await book.save({
            ...(refusedBefore ?? begin(book, draft)),
            attempts: 'UNSENT',
            createdAt: new Date().toISOString(),
            ...(isName(options.tokenName) && { tokenName: options.tokenName }),
          });
          await assertCurrent();
          return pay(call, record, options);
        }),
      );
    },

    /** All payments of the account, oldest first. */
    async list(given: WalletTransferScope): Promise<WalletTransferIntentRecord[]> {
      return withBook(captured(given), undefined, async ({ book }) => [...book.all()]);
    },

    /** The same as they are stored at this moment, without waiting for a payment that is under way. */
    async look(given: WalletTransferScope): Promise<WalletTransferIntentRecord[]> {
      const scope = captured(given);
      const { assertCurrent } = checksOf(scope);
      await assertCurrent();
      const book = await openIntentBook(storage, walletIntentFormat(scope));
      await assertCurrent();
      return copyOf([...book.all()]);
    },

    /** Those that may have been made without anybody having seen it, unless they have arrived. */
    async listUnresolved(given: WalletTransferScope): Promise<WalletTransferIntentRecord[]> {
      return withBook(captured(given), undefined, async (call) => {
        const unseen = await findUnseen(call);
        return unseen.filter(({ terminalStatus }) => terminalStatus !== 'SUCCEEDED');
      });
    },

    /** Asks the server about one payment, and changes nothing when it gives no clear answer. */
    async reconcile(
      given: WalletTransferScope,
      idempotencyKey: string,
    ): Promise<WalletTransferIntentRecord> {
      const scope = captured(given);
      checkIdentifier(idempotencyKey);
      return withBook(scope, undefined, (call) => settle(call, find(call, idempotencyKey)));
    },

    /** To be called once somebody has been shown that a payment was accepted: later ones are free of it. */
    async markSeen(given: WalletTransferScope, idempotencyKey: string): Promise<void> {
      const scope = captured(given);
      await withBook(scope, undefined, async (call) => {
        const record = find(call, idempotencyKey);
        return record.isUnseen ? call.book.save(seen(record)) : record;
      });
    },

    /** Removes the account's payments from the device, once nobody works with them. */
    forget(scope: PayerScope, keepsOpen: boolean): Promise<void> {
      const format = walletIntentFormat(scope);
      return lock(format.key, () => forgetIntents(storage, format, { keepsOpen }));
    },

    /** Goes on with a stored payment, unless the server has it already. */
    async retry(
      given: WalletTransferScope,
      idempotencyKey: string,
      options: WalletTransferOptions,
    ): Promise<WalletTransferIntentRecord> {
      const scope = captured(given);
      checkIdentifier(idempotencyKey);
      return once(scope, ['retry', idempotencyKey], async () => {
        let isOpen = false;
        try {
          return await withBook(scope, options.isActive, async (call) => {
            isOpen = true;
            const record = await settle(call, find(call, idempotencyKey));
            const isKnown = record.stage === 'ACCEPTED' || record.stage === 'TERMINAL';
            return isKnown ? record : pay(call, record, options);
          });
        } catch (error) {
          // Nobody could look at the payment, so nobody knows what has become of it.
          if (isOpen || isGivenUp(error)) throw error;
          throw new WalletTransferIntentError('ACCEPTANCE_UNCERTAIN', error);
        }
      });
    },
  };
}

const seen = ({ isUnseen: _, ...record }: WalletTransferIntentRecord): WalletTransferIntentRecord =>
  record;

/** A name that is no text would make the whole list unreadable. */
const isName = (name: unknown) => typeof name === 'string' && name !== '';

/** A refusal that can't be stored leaves the payment in doubt: then the server is asked about it. */
const ignore = () => {};
