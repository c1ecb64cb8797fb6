import { answerOf } from '@/loading/answerOf';
import { createPolling } from '@/loading/createPolling';
import { keepToAccount } from '@/loading/keepToAccount';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type * as DiscardApi from '@/services/api/discard';
import type { DiscardQuote } from '@/services/api/types';
import type { FinancialSession, Run, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { createRecordSlot, type RecordStorage } from './createRecordSlot';
import { askForOffer, discardErrorCode, type Obstacle } from './discardOffer';
import { type DiscardIntentRecord, discardRecordKey, isIntentOf } from './discardRecord';
import { type Payer, prepareDiscard, type PreparedDiscard } from './prepareDiscard';

export type Discard = (
  | { phase: 'loading' }
  | { phase: 'hindered'; obstacle: Obstacle }
  /** "confirming" lasts from the press until the server has answered. */
  | { phase: 'offered'; quote: DiscardQuote; step: 'quote' | 'review' | 'confirming' }
  /** The amount may have left. Without a status the server has yet to say what it knows. */
  | { phase: 'sent'; quote?: DiscardQuote; status?: string }
) & {
  /** The last thing that was asked of the server has failed. */
  hasFailed?: boolean;
  /** Why the last confirmation has moved nothing, where somebody has said so. */
  refusal?: unknown;
};

type Dependencies = {
  /** Two of them, so that a question never ends the payment. */
  questions: Runs<FinancialSession>;
  payments: Runs<FinancialSession>;
  storage: RecordStorage;
  server: typeof DiscardApi;
  newKey: () => string;
};

const POLL_MS = 3000;

/** Whether the page was closed or shows another account. A renewed token ends no payment. */
async function isLeft(run: Run<FinancialSession>) {
  const staleness = await run.getStaleness();
  return staleness === 'account' || staleness === 'overtaken';
}

export const isFinalStatus = (status: string | undefined) =>
  status === 'SUCCEEDED' || status === 'FAILED' || status === 'CANCELLED';

/**
 * Gives one Token back to its issuer. A record is stored before the amount can leave, and makes it leave at
 * most once: while there is one, the server is asked what became of it, and only when it has never heard of
 * it can the person confirm again, with the same key.
 */
export function createDiscard(tokenAddress: string, dependencies: Dependencies) {
  const { questions, payments, storage, server, newKey } = dependencies;
  const store = createStore<Discard>({ phase: 'loading' });
  const slot = createRecordSlot(storage);
  let stopFollowing = () => {};
  let isSending = false;
  let hasConfirmFailed = false;
  let refusal: unknown;

  const fail = () =>
    store.set({ phase: 'hindered', obstacle: 'quoteUnavailable', hasFailed: true });

  async function showOffer() {
    const answer = await answerOf(questions, () => askForOffer(server, tokenAddress));
    if (!answer) return;
    if ('error' in answer) return fail();
    const offer = answer.data;
    store.set(
      'quote' in offer
        ? {
            phase: 'offered',
            step: 'quote',
            quote: offer.quote,
            hasFailed: hasConfirmFailed,
            refusal,
          }
        : { phase: 'hindered', ...offer },
    );
  }

  async function load({ isQuiet = false } = {}) {
    stopFollowing();
    if (!isQuiet) store.set({ phase: 'loading' });
    const answer = await answerOf(questions, (owner) =>
      slot.read(discardRecordKey(owner, tokenAddress), tokenAddress),
    );
    if (!answer) return;
    if ('error' in answer) return fail();
    if (!answer.data) return showOffer();
    store.set({ phase: 'sent' });
    follow(answer.data);
  }

  function reload() {
    hasConfirmFailed = false;
    refusal = undefined;
    return load();
  }

  function follow(record: DiscardIntentRecord) {
    stopFollowing();
    const polling = createPolling(() => look(record), { isOver: isFinalStatus });
    polling.setInterval(POLL_MS);
    stopFollowing = polling.start();
  }

  function showStatus(status: string) {
    const shown = store.getSnapshot();
    const quote = 'quote' in shown && status !== 'SUCCEEDED' ? shown.quote : undefined;
    store.set({ phase: 'sent', quote, status });
  }

  /** Gives the status of what the record stands for, if the server has one. */
  async function look(record: DiscardIntentRecord): Promise<string | undefined> {
    const answer = await answerOf(questions, async () => {
      const intent = await accepted(server.getDiscardIntent(record.idempotencyKey));
      if (intent && !isIntentOf(record, intent)) throw new Error('The answer is about another one');
      return intent;
    });
    if (!answer) return undefined;
    const shown = store.getSnapshot();
    if ('error' in answer) {
      if (shown.phase === 'sent') store.set({ ...shown, hasFailed: true });
      return undefined;
    }
    if (answer.data) {
      showStatus(answer.data.status);
      return answer.data.status;
    }
    // The server has never heard of it. That counts unless the request may still be on its way.
    if (shown.phase === 'sent' && !shown.status && !isSending) await showOffer();
    return undefined;
  }

  async function send(
    { session, record, authorization }: PreparedDiscard,
    run: Run<FinancialSession>,
  ) {
    isSending = true;
    follow(record); // the answer may take two minutes, or never come
    const { status, error } = await accepted(
      server.confirmDiscard(record, { authorization }, session),
    ).then(
      (operation) => ({ status: operation?.operationId && operation.status, error: undefined }),
      (reason: unknown) => ({ status: undefined, error: reason }),
    );
    isSending = false;
    if (await isLeft(run)) return;
    const shown = store.getSnapshot();
    if (shown.phase === 'sent' && shown.status) return; // the server has told already
    if (status) return showStatus(status);

    hasConfirmFailed = true;
    if (discardErrorCode(error) === 'DISCARD_QUOTE_CHANGED') {
      // If the record stays after all, the server will know nothing of it.
      await slot.clear(discardRecordKey(session, record.tokenAddress)).catch(() => {});
      if (await isLeft(run)) return;
      return load();
    }
    refusal = isOutcomeUnknown(error) ? undefined : error;
    store.set({
      phase: 'sent',
      quote: 'quote' in shown ? shown.quote : undefined,
      hasFailed: true,
    });
    follow(record); // anew: an answer on its way may be older than the request
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** Gives the function that ends it. What has been sent by then is found again by the next page. */
    start() {
      const stopLoading = keepToAccount(questions, {
        reload,
        forget: () => store.set({ phase: 'loading' }),
        hasFailed: () => store.getSnapshot().hasFailed === true,
      });
      return () => {
        stopLoading();
        stopFollowing();
        payments.cancel();
      };
    },

    reload,
    /** The same without a sign of it, while the page says that the server can't be asked. */
    lookAgain: () => load({ isQuiet: true }),

    review() {
      const shown = store.getSnapshot();
      if (shown.phase === 'offered') store.set({ ...shown, step: 'review' });
    },

    async confirm(payer: Payer) {
      const shown = store.getSnapshot();
      if (shown.phase !== 'offered' || shown.step !== 'review') return;
      const { quote } = shown;
      refusal = undefined;
      const confirming: Discard = { phase: 'offered', quote, step: 'confirming' };
      store.set(confirming);
      // An earlier request may turn out to have arrived after all.
      const isWanted = () => store.getSnapshot() === confirming;
      const isActive = () => payer.isActive() && isWanted();

      const run = await payments.begin();
      const preparation = { quote, run, slot, newKey, authorize: payer.authorize, isActive };
      const prepared = await prepareDiscard(preparation).catch((error: unknown) => ({ error }));
      if (typeof prepared === 'object' && 'record' in prepared) return send(prepared, run);

      const staleness = await run.getStaleness();
      if (!isWanted() || staleness === 'account' || staleness === 'overtaken') return;
      if (staleness === 'renewed' || prepared === 'elsewhere') return reload();
      const failure = typeof prepared === 'object' && { hasFailed: true, refusal: prepared.error };
      store.set({ ...confirming, step: 'review', ...failure });
    },

    /** After the end of a discard, whichever it was: forgets it, and looks at the balance again. */
    async startNew() {
      const shown = store.getSnapshot();
      if (shown.phase !== 'sent' || !isFinalStatus(shown.status)) return;
      const answer = await answerOf(questions, (owner) =>
        slot.clear(discardRecordKey(owner, tokenAddress)),
      );
      if (!answer) return;
      if ('error' in answer) store.set({ ...shown, hasFailed: true });
      else await reload();
    },
  };
}
