import { answerOf } from '@/loading/answerOf';
import { keepToAccount } from '@/loading/keepToAccount';
import { reuseEqual } from '@/loading/reuseEqual';
import { accepted } from '@/services/api/accepted';
import type { getChatGift } from '@/services/api/chatMoney';
import type { ChatGiftRecord } from '@/services/api/types';
import type { AccountOwner, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { isDenied } from './isDenied';

const PAUSE_MS = 3000;
const LONG_PAUSE_MS = 30_000;
const UNANSWERED_PAUSE_MS = 10_000;
/** So often it is looked at again after the short pause. */
const MOVING_LOOKS = 40;
const UNANSWERED_LOOKS = 3;

/** Nothing becomes of these any more. Whatever else the server says may still change. */
const ENDS: ChatGiftRecord['status'][] = ['CLAIMED', 'DECLINED', 'REVOKED', 'EXPIRED', 'FAILED'];

type WatchedGift =
  | { phase: 'loading' }
  | { phase: 'unverified' }
  | {
      phase: 'ready';
      gift: ChatGiftRecord;
      /** The viewer has claimed it, and the server still moves the money. */
      isBeingClaimed: boolean;
    };

type Dependencies = { runs: Runs<AccountOwner>; getGift: typeof getChatGift };

/** Holds a gift, and follows it to its end: quickly while the server works on it, else now and then. */
export function createGiftWatch(giftId: string, { runs, getGift }: Dependencies) {
  const store = createStore<WatchedGift>({ phase: 'loading' });
  let isClaimed = false;
  let isUnanswered = false;
  let looks = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function ask(): Promise<ChatGiftRecord | null> {
    const answer = getGift(giftId);
    // The one refusal that comes as a success: there is no such gift.
    return (await answer).code === 404 ? null : accepted(answer);
  }

  function lookAgain(quickLooks: number, pauseMs: number) {
    const isQuick = looks < quickLooks;
    looks += 1;
    timer = setTimeout(load, isQuick ? PAUSE_MS : pauseMs);
  }

  /** Gives null when there is no new record to show. */
  async function load(): Promise<ChatGiftRecord | null> {
    clearTimeout(timer);
    if (giftId === '') return fail();
    const answer = await answerOf(runs, ask);
    if (!answer) return null; // a newer question, or nobody, waits
    isUnanswered = 'error' in answer && !isDenied(answer.error);
    if (isUnanswered) {
      lookAgain(UNANSWERED_LOOKS, UNANSWERED_PAUSE_MS);
      return null;
    }
    return 'data' in answer && answer.data?.amountCents ? show(answer.data) : fail();
  }

  function fail() {
    store.set({ phase: 'unverified' });
    return null;
  }

  function show(gift: ChatGiftRecord) {
    isClaimed &&= gift.status === 'PENDING';
    store.set(reuseEqual(store.getSnapshot(), { phase: 'ready', gift, isBeingClaimed: isClaimed }));
    const isMoving = isClaimed || gift.status !== 'PENDING';
    if (!ENDS.includes(gift.status)) lookAgain(isMoving ? MOVING_LOOKS : 0, LONG_PAUSE_MS);
    return gift;
  }

  async function begin() {
    looks = 0;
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
      looks = 0;
      const shown = store.getSnapshot();
      if (shown.phase === 'ready') store.set({ ...shown, isBeingClaimed: true });
    },

    /** Gives the function that ends it. */
    start() {
      const stop = keepToAccount(runs, {
        reload: begin,
        forget: () => store.set({ phase: 'loading' }),
        hasFailed: () => isUnanswered,
      });
      return () => {
        clearTimeout(timer);
        stop();
      };
    },
  };
}
