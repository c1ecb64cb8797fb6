import { isUuid } from '@tavrin/shared-domain';

import { centsToDisplay } from '@/i18n/amounts';
import type { WalletOperationVerification } from '@/services/api/types';

import { copyOf } from '../intents/copyOf';
import { createLock } from '../intents/createLock';
import { type IntentBook, openIntentBook } from '../intents/openIntentBook';
import { check, checkIdentifier } from './checks';
import { expectedOperation, withOutcome } from './expectedOperation';
import {
  normalizeWalletTransferDraft,
  type WalletTransferDraft,
} from './normalizeWalletTransferDraft';
import { orderFor } from './orderFor';
import type { WalletTransferIntentDependencies, WalletTransferOptions } from './types';
import { walletIntentFormat, type WalletTransferIntentRecord } from './walletIntentFormat';
import { captured, type WalletTransferScope } from './walletTransferScope';

export type WalletTransferIntentService = ReturnType<typeof createWalletTransferIntentService>;

// Shared by all services: two of them would otherwise write over each other's payments.
const lock = createLock();
const running = new Map<string, Promise<WalletTransferIntentRecord>>();

/** A call with the account's payments open. */
type Call = {
  scope: WalletTransferScope;
  book: IntentBook<WalletTransferIntentRecord>;
  /** Fails once account, server or screen have changed. Belongs after every wait but one: an answer
   * that says what became of money is saved before anything else. */
  assertCurrent(): Promise<void>;
  /** The part of it that is known at once, for the moment before a request leaves. */
  assertActive(): void;
};

/**
 * Pays from the personal wallet, and never twice: a payment is stored with a key of its own before
 * anything is sent, and each further attempt carries the same key.
 */
export function createWalletTransferIntentService({
  storage,
  isCurrentSession,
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
        check(await isCurrentSession(copyOf(scope.session)), 'SESSION_CHANGED');
        assertEnvironment();
        check(isActive(), 'WORKFLOW_CHANGED');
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

  function find({ book }: Call, idempotencyKey: string) {
    const record = book.find(idempotencyKey);
    check(record !== undefined, 'INTENT_NOT_FOUND');
    return record;
  }

  /** What the server knows of a payment. No answer proves nothing; whoever asked can ask again. */
  async function lookUp(
    { scope, assertActive }: Call,
    record: WalletTransferIntentRecord,
  ): Promise<WalletOperationVerification | undefined> {
    if (!mayBePaid(record)) return { verified: false };
    try {
      assertActive();
      return await server.verify(expectedOperation(record), copyOf(scope));
    } catch {
      return undefined;
    }
  }

  /** Asks the server what became of a payment. Without a clear answer the record stays as it is. */
  async function settle(call: Call, record: WalletTransferIntentRecord) {
    if (record.stage === 'TERMINAL' || !mayBePaid(record)) return record;
    await call.assertCurrent();
    const known = withOutcome(record, await lookUp(call, record));
    if (known) await call.book.save(known);
    await call.assertCurrent();
    return known ?? record;
  }

  /**
   * Earlier payments whose end nobody may have seen, as the server knows them. Those that were given up
   * aren't among them: once a request can no longer be on its way, the server's word is enough.
   */
  async function findUnseen(call: Call): Promise<WalletTransferIntentRecord[]> {
    const open = call.book.all().filter(({ stage }) => stage !== 'TERMINAL');
    const found = await Promise.all(
      open.map(async (record) => {
        const answer = await lookUp(call, record);
        const isUnknown = record.stage !== 'ACCEPTED' && answer?.verified === false;
        const wasNeverSent = isUnknown && !isFresh(record);
        return wasNeverSent ? [] : [withOutcome(record, answer) ?? record];
      }),
    );
    return found.flat();
  }

  async function createOrder(call: Call, record: WalletTransferIntentRecord) {
    const { scope, book, assertCurrent, assertActive } = call;
    const { draft, idempotencyKey } = record;
    await assertCurrent();
    assertActive();
    const answer = await server.createOrder(copyOf({ ...draft, idempotencyKey }), copyOf(scope));
    const order = orderFor(record, answer, scope.session.userId);
    const ready = await book.save({ ...record, stage: 'ORDER_READY', order });
    await assertCurrent();
    return ready;
  }

  /** Has the person prove that they pay, and pays with the key or order that is stored. */
  async function pay(
    call: Call,
    stored: WalletTransferIntentRecord,
    options: WalletTransferOptions,
  ): Promise<WalletTransferIntentRecord> {
    const { scope, book, assertCurrent, assertActive } = call;
    const { draft, idempotencyKey } = stored;
    const needsOrder = draft.kind === 'ORDER_PAYMENT' && !stored.order;
    const record = needsOrder ? await createOrder(call, stored) : stored;
    const { order } = record;

    if (order && order.targetAddress !== draft.targetAddress) {
      await assertCurrent();
      const isAccepted = await options.reconfirmReceiver?.(copyOf(record));
      await assertCurrent();
      if (isAccepted !== true) return record;
    }

    await assertCurrent();
    assertActive();
    const authorization = await options.authorize(copyOf(scope), {
      kind: draft.kind,
      key: order?.id ?? idempotencyKey,
      tokenAddress: draft.tokenAddress,
      target: order?.targetAddress ?? draft.targetAddress,
      amount: centsToDisplay(draft.amountCents),
    });
    await assertCurrent();
    if (!authorization) return record;

    assertActive();
    sentAt.set(idempotencyKey, Date.now());
    const proof = typeof authorization === 'string' ? authorization : undefined;
    const answer = order
      ? await server.payOrder(order.id, copyOf(scope), proof)
      : await server.submitTransfer(copyOf({ ...draft, idempotencyKey }), copyOf(scope), proof);
    const isAccepted = isUuid(answer?.operationId) && typeof answer.status === 'string';
    check(isAccepted, 'ACCEPTANCE_UNCERTAIN');
    const accepted = await book.save({
      ...record,
      stage: 'ACCEPTED',
      operationId: answer.operationId,
    });
    await assertCurrent();
    return accepted;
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
          }
          for (const record of unseen) {
            if (record.stage === 'TERMINAL') await book.save(record); // its end was seen just now
          }
          await assertCurrent();
          const idempotencyKey = checkIdentifier(randomKey());
          check(!book.find(idempotencyKey), 'DUPLICATE_KEY');
          const record = await book.save({
            idempotencyKey,
            fingerprint,
            draft,
            stage: 'PREPARED',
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

    /** Those of them that haven't arrived, as far as anybody knows. */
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

    /** Goes on with a stored payment, unless the server has it already. */
    async retry(
      given: WalletTransferScope,
      idempotencyKey: string,
      options: WalletTransferOptions,
    ): Promise<WalletTransferIntentRecord> {
      const scope = captured(given);
      checkIdentifier(idempotencyKey);
      return once(scope, ['retry', idempotencyKey], () =>
        withBook(scope, options.isActive, async (call) => {
          const record = await settle(call, find(call, idempotencyKey));
          const isKnown = record.stage === 'ACCEPTED' || record.stage === 'TERMINAL';
          return isKnown ? record : pay(call, record, options);
        }),
      );
    },
  };
}

/** An order that doesn't exist yet costs nothing. */
const mayBePaid = ({ draft, order }: WalletTransferIntentRecord) =>
  draft.kind === 'TRANSFER' || order !== undefined;

/** When this run of the app last asked for a payment, by its key. */
const sentAt = new Map<string, number>();

/** Longer than any request waits for its answer. */
const FRESH_MS = 5 * 60_000;

function isFresh({ idempotencyKey, createdAt = '' }: WalletTransferIntentRecord) {
  const latest = sentAt.get(idempotencyKey) ?? Date.parse(createdAt);
  return Date.now() - latest < FRESH_MS;
}

/** A name that is no text would make the whole list unreadable. */
const isName = (name: unknown) => typeof name === 'string' && name !== '';
