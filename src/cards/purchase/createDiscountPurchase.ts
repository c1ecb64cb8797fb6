import { answerOf, outcomeOf } from '@/loading/answerOf';
import { createPolling } from '@/loading/createPolling';
import type { PlainStore } from '@/platform/plainStore/types';
import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { CHAIN_TIMEOUT_MS } from '@/services/api/createApiClient';
import type * as tokens from '@/services/api/tokens';
import type * as transactions from '@/services/api/transactions';
import type { Accepted } from '@/services/api/types';
import type { FinancialSession, Runs } from '@/session';
import { createQueue } from '@/store/createQueue';
import { createStore } from '@/store/createStore';

import { findPurchase, readHistory } from './findPurchase';
import { type Purchase, type PurchaseOutcome, refusalOf } from './purchaseOutcome';
import { type PurchaseRecord, purchaseRecordKey, readPurchaseRecord } from './purchaseRecord';

type DiscountPurchase = {
  /** Nothing else can be bought while the request is under way, nor before its purchase has settled. */
  step: 'ready' | 'sending' | 'settling';
  outcome?: PurchaseOutcome;
};

type Dependencies = {
  /** Two of them, so that a question never ends the purchase. */
  questions: Runs<FinancialSession>;
  purchases: Runs<FinancialSession>;
  storage: Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem'>;
  server: Pick<typeof tokens, 'discountPurchase'> &
    Pick<typeof transactions, 'getUserTransactions' | 'getAsyncOperation'>;
};

/** Nothing is written for so long, unless the phone sleeps. The request leaves only afterwards. */
const SLEEP_MS = 10_000;

/** A record and where it is stored. */
type Kept = { key: string; record: PurchaseRecord };

/** What is known of a purchase by now. */
type Fate = { outcome: PurchaseOutcome; isOver: boolean };

/** Two pages that look for a record at once would both find none. */
const oneAfterAnother = createQueue();

const submitted: Fate = { outcome: { kind: 'submitted' }, isOver: false };
const inDoubt: Fate = { outcome: { kind: 'unknown' }, isOver: false };
const over = (outcome: PurchaseOutcome): Fate => ({ outcome, isOver: true });

function fateOf(
  purchase: Purchase,
  { status, errorMessage }: { status: string; errorMessage?: string },
): Fate {
  if (status === 'SUCCEEDED') return over({ kind: 'bought', purchase });
  if (status === 'RECONCILIATION_REQUIRED') return over({ kind: 'unknown' });
  const hasFailed = status === 'FAILED' || status === 'CANCELLED';
  return hasFailed ? over({ kind: 'refused', message: errorMessage }) : submitted;
}

/**
 * Buys one Token for less. A record is kept from before the request leaves until somebody has heard what
 * became of it, and nothing else is bought meanwhile, whatever page the next press comes from.
 */
export function createDiscountPurchase(tokenAddress: string, dependencies: Dependencies) {
  const { questions, purchases, storage, server } = dependencies;
  const store = createStore<DiscountPurchase>({ step: 'ready' });
  let stopFollowing = () => {};

  const readRecord = async (key: string) => readPurchaseRecord(await storage.getItem(key));

  /** Another page may have bought since: its record stays. One that stays by mistake tells the same again. */
  async function forget({ key, record }: Kept) {
    const stored = await readRecord(key);
    if (stored?.sentAt === record.sentAt) await storage.removeItem(key);
  }

  /** Tells what becomes of a purchase until its end. */
  function follow(kept: Kept, first: Fate, ask: () => Promise<Fate>) {
    let told: Fate | undefined;
    let forgetting: Promise<void> | undefined;
    const polling = createPolling(ask, { first, isOver: ({ isOver }) => isOver });

    async function tell() {
      const { answer = first } = polling.getSnapshot();
      if (answer === told) return; // only the question has failed
      told = answer;
      store.set({ step: 'settling', outcome: answer.outcome });
      if (answer.outcome.kind === 'unknown' && !answer.isOver) return;
      forgetting ??= forget(kept).catch(() => {});
      await forgetting;
      if (answer.isOver) store.set({ ...store.getSnapshot(), step: 'ready' });
    }
    void tell();
    const unsubscribe = polling.subscribe(() => void tell());
    const stop = polling.start();
    stopFollowing = () => {
      unsubscribe();
      stop();
    };
    return polling;
  }

  function followOperation(kept: Kept, operation: Partial<Accepted>) {
    const purchase = kept.record;
    const { operationId = '', status = 'QUEUED' } = operation;
    // Without an operation there is nothing to wait for.
    const first = operationId ? fateOf(purchase, { status }) : over({ kind: 'bought', purchase });
    follow(kept, first, async () =>
      fateOf(purchase, await answered(server.getAsyncOperation(operationId))),
    );
  }

  function followLost(kept: Kept) {
    const { record } = kept;
    // Whoever sets the device's clock back doesn't wait for longer.
    const sentAt = Math.min(record.sentAt, Date.now());
    const polling = follow(kept, inDoubt, async () => {
      const askedAt = Date.now();
      const answer = await answerOf(questions, (owner) =>
        findPurchase(server, owner, tokenAddress, record),
      );
      if (!answer) return inDoubt;
      if ('error' in answer) throw answer.error;
      const found = answer.data;
      if (found?.status === 'pending') return submitted;
      if (found?.status === 'confirmed') return over({ kind: 'bought', purchase: record });
      if (found) return over({ kind: 'refused', message: found.failureMessage });
      // A request that is still on its way stands in no history.
      return askedAt - sentAt > CHAIN_TIMEOUT_MS ? over({ kind: 'refused' }) : inDoubt;
    });
    void polling.refresh();
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** Finds what an earlier page has bought without an answer. Gives the function that ends it. */
    start() {
      void answerOf(questions, async (owner) => {
        const key = purchaseRecordKey(owner, tokenAddress);
        return { key, record: await readRecord(key) };
      }).then((answer) => {
        // Before a purchase the record is read again, so a failure does no harm.
        if (!answer || 'error' in answer || store.getSnapshot().step !== 'ready') return;
        const { key, record } = answer.data;
        if (record) followLost({ key, record });
      });
      return () => {
        stopFollowing();
        questions.cancel();
        purchases.cancel();
      };
    },

    async buy(purchase: Purchase) {
      if (store.getSnapshot().step !== 'ready') return;
      stopFollowing();
      store.set({ step: 'sending' });
      const answer = await outcomeOf(purchases, async ({ owner, isWanted }) => {
        const key = purchaseRecordKey(owner, tokenAddress);
        const { earlier, record } = await oneAfterAnother(async () => {
          const kept = await readRecord(key);
          if (kept) return { earlier: kept };
          const knownIds = (await readHistory(server, owner)).map(({ id }) => id);
          if (!(await isWanted())) throw new Error('Nobody waits for the purchase any more');
          for (;;) {
            const begun = { ...purchase, knownIds, sentAt: Date.now() };
            await storage.setItem(key, JSON.stringify(begun));
            if (Date.now() - begun.sentAt < SLEEP_MS) return { record: begun };
          }
        });
        if (earlier) return { key, record: earlier };
        const wanted = {
          tokenAddress,
          amount: purchase.amount,
          lockDays: purchase.period.lockDays,
        };
        try {
          const operation = await accepted(server.discountPurchase(wanted, owner));
          return { key, record, operation: operation ?? {} };
        } catch (error) {
          console.error('Discount purchase failed:', error);
          if (isOutcomeUnknown(error)) return { key, record };
          await forget({ key, record }).catch(() => {}); // nothing was bought
          throw error;
        }
      });
      // Nobody has heard of it: the record stays for the next page.
      if (!answer) return;
      if ('error' in answer) return store.set({ step: 'ready', outcome: refusalOf(answer.error) });
      const { operation, ...kept } = answer.data;
      if (operation) followOperation(kept, operation);
      else followLost(kept);
    },

    forgetOutcome: () => store.set({ step: store.getSnapshot().step }),
  };
}
