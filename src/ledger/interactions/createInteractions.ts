import type { ServerEnvironmentSnapshot } from '@/environment';
import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import type { Caller } from '@/services/api/caller';
import type * as reactions from '@/services/api/ledgerReactions';
import type { LedgerInteractions } from '@/services/api/types';
import type { AccountOwner } from '@/session';
import { createStore } from '@/store/createStore';

export const MAX_COMMENT_LENGTH = 500;

export type ReactionRequests = Pick<
  typeof reactions,
  | 'getLedgerInteractions'
  | 'setLedgerLike'
  | 'listLedgerComments'
  | 'createLedgerComment'
  | 'deleteLedgerComment'
>;

export type Viewer = {
  owner: AccountOwner;
  isCurrent: (owner: AccountOwner) => Promise<boolean>;
  getEnvironment: () => ServerEnvironmentSnapshot;
  isCurrentEnvironment: (environment: ServerEnvironmentSnapshot) => boolean;
};

export type InteractionsState = {
  /** Null until they are loaded, and after a failure. */
  data: LedgerInteractions | null;
  hasFailed: boolean;
  /** A change is under way. */
  isBusy: boolean;
  isLoadingMore: boolean;
  isOpen: boolean;
  /** The comment being typed. */
  input: string;
};

/**
 * Likes and comments of one post or favourite, for one viewer. They are always the server's: after
 * each change all of them are read again.
 */
export function createInteractions(
  { id, kind, isOpen }: { id: string; kind: reactions.LedgerTargetKind; isOpen: boolean },
  { owner, isCurrent, getEnvironment, isCurrentEnvironment }: Viewer,
  requests: ReactionRequests,
) {
  const store = createStore<InteractionsState>({
    data: null,
    hasFailed: false,
    isBusy: false,
    isLoadingMore: false,
    isOpen,
    input: '',
  });
  const change = (changes: Partial<InteractionsState>) =>
    store.set({ ...store.getSnapshot(), ...changes });
  const fail = () => change({ data: null, isOpen: false, hasFailed: true });

  /** For whom a step works, and whether that still holds after its waits. */
  function begin() {
    const caller = { ...owner, environment: getEnvironment() };
    const isLive = async () =>
      isCurrentEnvironment(caller.environment) &&
      (await isCurrent(owner)) &&
      isCurrentEnvironment(caller.environment);
    return { caller, isLive };
  }
  type Step = ReturnType<typeof begin>;

  /** A comment on its way, and those that were shown before. The answer to it may get lost. */
  let sent: { input: string; known: ReadonlySet<string> } | null = null;
  function show(data: LedgerInteractions) {
    const hasArrived = data.comments.items.some(
      (comment) =>
        comment.isMine && comment.text === sent?.input.trim() && !sent.known.has(comment.id),
    );
    if (hasArrived) {
      if (store.getSnapshot().input === sent?.input) change({ input: '' });
      sent = null;
    }
    change({ data, hasFailed: false });
  }

  let latestLoad = 0;
  async function read({ caller, isLive }: Step) {
    latestLoad += 1;
    const mine = latestLoad;
    try {
      const data = await answered(requests.getLedgerInteractions(id, caller, kind));
      if ((await isLive()) && mine === latestLoad) show(data);
    } catch (error) {
      if (mine === latestLoad) throw error; // else a newer answer counts
    }
  }

  async function load() {
    const step = begin();
    if (!(await step.isLive())) return;
    await read(step).catch(async () => {
      if (await step.isLive()) fail();
    });
  }

  async function runChange(act: (caller: Caller) => Promise<void>, step = begin()) {
    if (store.getSnapshot().isBusy) return;
    change({ isBusy: true, hasFailed: false });
    try {
      if (!(await step.isLive())) return;
      await act(step.caller);
      if (await step.isLive()) await read(step);
    } catch {
      if (await step.isLive()) fail();
    } finally {
      change({ isBusy: false });
    }
  }

  let readEdition: number | undefined;

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    load,

    /** For a row that comes into view: reads what it hasn't got, or only of a former edition. */
    async follow(edition: number) {
      if (edition === readEdition && store.getSnapshot().data) return;
      readEdition = edition;
      await load();
    },

    toggleOpen: () => change({ isOpen: !store.getSnapshot().isOpen }),
    type: (input: string) => change({ input }),

    async toggleLike() {
      const { data } = store.getSnapshot();
      if (!data) return;
      await runChange(async (caller) => {
        await answered(requests.setLedgerLike(id, !data.likedByMe, caller, kind));
      });
    },

    async addComment() {
      const { input, data } = store.getSnapshot();
      const text = input.trim();
      if (!text || text.length > MAX_COMMENT_LENGTH) return;
      await runChange(async (caller) => {
        sent = { input, known: new Set(data?.comments.items.map((comment) => comment.id)) };
        await answered(requests.createLedgerComment(id, text, caller, kind));
        // What was typed meanwhile is the next comment.
        if (store.getSnapshot().input === input) change({ input: '' });
        sent = null;
      });
    },

    /** To be called at the tap: the function it gives removes the comment once that is confirmed. */
    prepareRemoval(commentId: string) {
      const step = begin();
      return () =>
        runChange(async (caller) => {
          await accepted(requests.deleteLedgerComment(id, commentId, caller, kind));
        }, step);
    },

    async loadMore() {
      const { data: shown, isBusy, isLoadingMore } = store.getSnapshot();
      const cursor = shown?.comments.nextCursor;
      if (!cursor || isBusy || isLoadingMore) return;
      const { caller, isLive } = begin();
      change({ isLoadingMore: true });
      try {
        const { items, nextCursor } = await answered(
          requests.listLedgerComments(id, cursor, caller, kind),
        );
        if (!(await isLive())) return;
        const { data } = store.getSnapshot();
        if (!data || data !== shown) return; // read anew meanwhile, from the first comment on
        const known = new Set(data.comments.items.map((comment) => comment.id));
        const added = items.filter((comment) => !known.has(comment.id));
        const comments = { items: [...data.comments.items, ...added], nextCursor };
        change({ data: { ...data, comments } });
      } catch {
        if (await isLive()) fail();
      } finally {
        change({ isLoadingMore: false });
      }
    },
  };
}

export type Interactions = ReturnType<typeof createInteractions>;
