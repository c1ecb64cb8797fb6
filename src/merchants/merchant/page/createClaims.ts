import { CLAIM_POLL_MS, hasClaimEnded } from '@/assets/airdropClaims';
import { outcomeOf } from '@/loading/answerOf';
import type { MerchantAirdrop } from '@/services/api/types';
import type { AccountOwner, Runs } from '@/session';
import { createStore } from '@/store/createStore';

type ClaimsUnderWay = {
  /** The airdrop whose claim is on its way to the server. */
  sendingId?: string;
  /** Claimed here; no page that was read since has said so. */
  takenIds: ReadonlySet<string>;
};

export const isClaiming = ({ sendingId, takenIds }: ClaimsUnderWay, { id }: MerchantAirdrop) =>
  id === sendingId || takenIds.has(id);

type Dependencies = {
  runs: Runs;
  claimItem: (inboxItemId: string, owner: AccountOwner) => Promise<unknown>;
  /** As the page shows them now. Where it shows one twice, the last counts. */
  shownAirdrops: () => readonly MerchantAirdrop[];
  /** Reads again all that the page shows of airdrops. */
  reread: () => Promise<unknown>;
  /** Something that was claimed has arrived, or won't. */
  onSettled: () => void;
};

/** Claims the airdrops of a page, and follows each claim until the server has settled it. */
export function createClaims({ runs, claimItem, shownAirdrops, reread, onSettled }: Dependencies) {
  const store = createStore<ClaimsUnderWay>({ takenIds: new Set() });
  let pendingIds: ReadonlySet<string> = new Set();
  let timer: ReturnType<typeof setInterval> | undefined;
  let isFollowing = false;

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

  /** To be called whenever the shown airdrops have changed. */
  function review() {
    const shown = shownAirdrops();
    const { takenIds } = store.getSnapshot();
    const byId = new Map(shown.map((airdrop) => [airdrop.id, airdrop]));
    const reported = [...byId.values()].filter(({ claimPending }) => claimPending);
    const formerIds = [...pendingIds];
    // While the lists load anew, nothing is known of a claim that was pending.
    const unknownIds = formerIds.filter((id) => !byId.has(id));
    pendingIds = new Set([...takenIds, ...reported.map(({ id }) => id), ...unknownIds]);

    if (takenIds.size > 0 || shown.some(({ claimPending }) => claimPending)) {
      timer ??= setInterval(follow, CLAIM_POLL_MS);
    } else {
      stop();
    }
    if (formerIds.some((id) => !pendingIds.has(id))) onSettled();
  }

  function setTaken(change: (ids: Set<string>) => void) {
    const { takenIds, ...rest } = store.getSnapshot();
    const changed = new Set(takenIds);
    change(changed);
    if (changed.size === takenIds.size) return;
    store.set({ ...rest, takenIds: changed });
    review();
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    review,

    /** What a page that was just read says of airdrops: the server knows of those claims now. */
    take(read: readonly MerchantAirdrop[]) {
      const known = read.filter((airdrop) => airdrop.claimPending || hasClaimEnded(airdrop));
      setTaken((ids) => known.forEach(({ id }) => ids.delete(id)));
    },

    /** One at a time. False when the claim failed. */
    async claim({ id, inboxItemId }: MerchantAirdrop): Promise<boolean> {
      if (!inboxItemId || store.getSnapshot().sendingId) return true;
      store.set({ ...store.getSnapshot(), sendingId: id });
      const outcome = await outcomeOf(runs, ({ owner }) => claimItem(inboxItemId, owner));
      if (!outcome) return true; // somebody else's screens show by now
      const isTaken = 'data' in outcome;
      if (isTaken) setTaken((ids) => ids.add(id));
      // After a failure, too: maybe only the answer was lost.
      const reading = reread();
      if (isTaken) await reading;
      store.set({ takenIds: store.getSnapshot().takenIds });
      return isTaken;
    },

    stop,
  };
}
