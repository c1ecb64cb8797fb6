import { answerOf } from '@/loading/answerOf';
import { keepToAccount } from '@/loading/keepToAccount';
import { accepted } from '@/services/api/accepted';
import type { getChatGift } from '@/services/api/chat';
import type { ChatGiftRecord } from '@/services/api/types';
import type { AccountOwner, Runs } from '@/session';
import { createStore } from '@/store/createStore';

const PAUSE_MS = 3000;
const MAX_RELOADS = 40;
const MAX_RETRIES = 3;

export type WatchedGift =
  | { phase: 'loading' }
  | { phase: 'unverified' }
  | {
      phase: 'ready';
      gift: ChatGiftRecord;
      /** The viewer has claimed it, and the server still moves the money. */
      isBeingClaimed: boolean;
    };

type Dependencies = { runs: Runs<AccountOwner>; getGift: typeof getChatGift };

/** Holds a gift that waits to be claimed, and asks again while the server works on it. */
export function createGiftWatch(giftId: string, { runs, getGift }: Dependencies) {
  const store = createStore<WatchedGift>({ phase: 'loading' });
  let isClaimed = false;
  let reloads = 0;
  let retries = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function ask(): Promise<ChatGiftRecord | null> {
    const answer = getGift(giftId);
    // The one refusal that comes as a success: there is no such gift.
    return (await answer).code === 404 ? null : accepted(answer);
  }

  /** Gives null when there is no record to show. */
  async function load(): Promise<ChatGiftRecord | null> {
    clearTimeout(timer);
    if (giftId === '') return fail();
    const answer = await answerOf(runs, ask);
    if (!answer) return null; // a newer question, or nobody, waits
    if ('error' in answer) {
      if (retries === MAX_RETRIES) return fail();
      retries += 1;
      timer = setTimeout(load, PAUSE_MS);
      return null;
    }
    return answer.data?.amountCents ? show(answer.data) : fail();
  }

  function fail() {
    store.set({ phase: 'unverified' });
    return null;
  }

  function show(gift: ChatGiftRecord) {
    retries = 0;
    isClaimed &&= gift.status === 'PENDING';
    store.set({ phase: 'ready', gift, isBeingClaimed: isClaimed });
    if ((isClaimed || gift.status === 'APPROVING') && reloads < MAX_RELOADS) {
      timer = setTimeout(() => {
        reloads += 1;
        void load();
      }, PAUSE_MS);
    }
    return gift;
  }

  async function begin() {
    reloads = 0;
    retries = 0;
    isClaimed = false;
    await load();
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    load,

    /** The server has taken the claim on: the gift is watched until it has arrived. */
    followClaim() {
      isClaimed = true;
      reloads = 0;
      const shown = store.getSnapshot();
      if (shown.phase === 'ready') store.set({ ...shown, isBeingClaimed: true });
    },

    /** Gives the function that ends it. */
    start() {
      const stop = keepToAccount(runs, {
        reload: begin,
        forget: () => store.set({ phase: 'loading' }),
        hasFailed: () => store.getSnapshot().phase === 'unverified',
      });
      return () => {
        clearTimeout(timer);
        stop();
      };
    },
  };
}
