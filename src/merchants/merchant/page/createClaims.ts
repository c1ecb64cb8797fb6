import { type ClaimProblem, claimProblemOf } from '@/tokens/claimProblemOf';
import { CLAIM_POLL_MS, hasClaimEnded } from '@/tokens/airdropClaims';
import { outcomeOf } from '@/loading/answerOf';
import { reuseEqual } from '@/loading/reuseEqual';
import type { MerchantAirdrop } from '@/services/api/types';
import type { AccountOwner, Runs } from '@/session';
import { createStore } from '@/store/createStore';

type ClaimNews = Pick<MerchantAirdrop, 'claimPending'> & {
  /** The rest of what the server says of it; missing until a page that was read knows of the claim. */
  heard?: Pick<MerchantAirdrop, 'myStatus' | 'inboxClaimStatus'>;
};

type Claims = {
  /** The airdrop whose claim is on its way to the server. */
  sendingId?: string;
  /** The latest of each claim, by airdrop. */
  news: ReadonlyMap<string, ClaimNews>;
};

/**
 * An airdrop with the latest of its claim. Two lists can show the same one, each as it was when that
 * list was read.
 */
export function withNews({ news }: Claims, airdrop: MerchantAirdrop): MerchantAirdrop {
  const latest = news.get(airdrop.id);
  return latest ? { ...airdrop, ...latest.heard, claimPending: latest.claimPending } : airdrop;
}

const hasArrived = (news?: ClaimNews) => news?.heard?.myStatus === 'CLAIMED';

type Dependencies = {
  runs: Runs;
  claimItem: (inboxItemId: string, owner: AccountOwner) => Promise<unknown>;
  /** Reads again all that the page shows of airdrops. */
  reread: () => Promise<unknown>;
  /** Something that was claimed has arrived, or won't. */
  onSettled: () => void;
};

/** Claims the airdrops of a page, and follows each claim until the server has settled it. */
export function createClaims({ runs, claimItem, reread, onSettled }: Dependencies) {
  const store = createStore<Claims>({ news: new Map() });
  let timer: ReturnType<typeof setInterval> | undefined;
  let isFollowing = false;
  /** What the lists have shown since the last claim was answered. */
  const readIds = new Set<string>();

  async function follow() {
    if (isFollowing) return;
    isFollowing = true;
    await reread();
    isFollowing = false;
  }

  function stop() {
    clearInterval(timer);
    timer = undefined;
  }

  function addNews(added: ReadonlyMap<string, ClaimNews>) {
    const { news, ...rest } = store.getSnapshot();
    const latest = new Map([...news, ...added]);
    store.set({ ...rest, news: latest });

    if ([...latest.values()].some(({ claimPending }) => claimPending)) {
      timer ??= setInterval(follow, CLAIM_POLL_MS);
    } else {
      stop();
    }
    const hasSettled = [...added].some(([id, now]) => {
      const before = news.get(id);
      return !now.claimPending && (before?.claimPending || hasArrived(now) !== hasArrived(before));
    });
    if (hasSettled) onSettled();
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** To be called before a page is read; what it gives takes the airdrops of that page. */
    beginReading() {
      const { news: formerly } = store.getSnapshot();
      return (read: readonly MerchantAirdrop[]) => {
        const { news, sendingId } = store.getSnapshot();
        const added = new Map<string, ClaimNews>();
        for (const airdrop of read) {
          const { id, claimPending, myStatus, inboxClaimStatus } = airdrop;
          readIds.add(id);
          const known = news.get(id);
          if (known !== formerly.get(id)) continue; // more has been heard since this was asked
          // The server may take a claim before its lists know of it.
          const isNoted = known
            ? known.heard || claimPending || hasClaimEnded(airdrop)
            : claimPending || (id === sendingId && myStatus === 'CLAIMED');
          if (!isNoted) continue;
          const latest = { claimPending, heard: { myStatus, inboxClaimStatus } };
          added.set(id, reuseEqual(known, latest));
        }
        if (added.size > 0) addNews(added);
      };
    },

    /** One at a time. Says what the user has to hear of it: nothing of a claim that was taken. */
    async claim({ id, inboxItemId }: MerchantAirdrop): Promise<ClaimProblem | null> {
      if (!inboxItemId || store.getSnapshot().sendingId) return null;
      store.set({ ...store.getSnapshot(), sendingId: id });
      const outcome = await outcomeOf(runs, ({ owner }) => claimItem(inboxItemId, owner));
      if (!outcome) return null; // somebody else's screens show by now
      const isAccepted = 'data' in outcome;
      if (isAccepted) addNews(new Map([[id, { claimPending: true }]]));
      // After a failure, too: maybe only the answer was lost.
      readIds.clear();
      if (!(await outcomeOf(runs, reread))) return null;
      const { news } = store.getSnapshot();
      store.set({ news });
      if (isAccepted || news.get(id)?.claimPending || hasArrived(news.get(id))) return null;
      return readIds.has(id) ? 'failed' : claimProblemOf(outcome.error);
    },

    stop,
  };
}
