import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type * as reactions from '@/services/api/ledgerReactions';
import type { Cursor, LedgerComment, LedgerInteractions } from '@/services/api/types';
import { createStore } from '@/store/createStore';

export const MAX_COMMENT_LENGTH = 500;
const MAX_PAGES = 50;

export type ReactionRequests = Pick<
  typeof reactions,
  | 'getLedgerInteractions'
  | 'setLedgerLike'
  | 'listLedgerComments'
  | 'createLedgerComment'
  | 'deleteLedgerComment'
>;

type Comments = Cursor<LedgerComment>;
export type Reactions = LedgerInteractions & { comments: Comments };

/** Without a list nobody could add to it. */
const wholePage = (page: LedgerInteractions['comments']): Comments => ({
  items: (page?.items ?? []).filter((comment) => !!comment),
  nextCursor: page?.nextCursor ?? undefined,
});

type InteractionsState = {
  /** Null until they are loaded, and after a failure. */
  data: Reactions | null;
  /** The viewer's new comments, while the page that they stand on hasn't been read. */
  written: readonly LedgerComment[];
  hasFailed: boolean;
  /** A change is under way. */
  isBusy: boolean;
  isLoadingMore: boolean;
  isOpen: boolean;
  /** The comment being typed. */
  input: string;
};

/**
 * Likes and comments of one post or favourite. They are always the server's: after each change all of
 * them are read again.
 */
export function createInteractions(
  { id, kind, isOpen }: { id: string; kind: reactions.LedgerTargetKind; isOpen: boolean },
  requests: ReactionRequests,
) {
  const store = createStore<InteractionsState>({
    data: null,
    written: [],
    hasFailed: false,
    isBusy: false,
    isLoadingMore: false,
    isOpen,
    input: '',
  });
  const change = (changes: Partial<InteractionsState>) =>
    store.set({ ...store.getSnapshot(), ...changes });
  const fail = () => change({ data: null, isOpen: false, hasFailed: true });

  const readComments = async (cursor: string) =>
    wholePage(await answered(requests.listLedgerComments(id, cursor, kind)));

  function show(data: Reactions) {
    const { items, nextCursor } = data.comments;
    const isRead = ({ id: commentId }: LedgerComment) =>
      items.some((item) => item.id === commentId);
    const { written } = store.getSnapshot();
    const unread = nextCursor ? written.filter((comment) => !isRead(comment)) : [];
    change({ data, written: unread, hasFailed: false });
  }

  /** A comment on its way, and the comments before it. The answer to it may get lost. */
  let sent: { input: string; known: ReadonlySet<string>; count: number } | null = null;

  function takeSent(comment: LedgerComment) {
    const { written, input } = store.getSnapshot();
    const others = written.filter((other) => other.id !== comment.id);
    // What was typed meanwhile is the next comment.
    change({ written: [...others, comment], input: input === sent?.input ? '' : input });
    sent = null;
  }

  /** Reads on until the comment on its way shows, or the comments end. */
  async function findSent({ comments }: Reactions) {
    if (!sent) return undefined;
    const { input, known, count } = sent;
    let { items, nextCursor } = comments;
    let passed = 0;
    for (let pages = 1; ; pages += 1) {
      const found = items.find(
        (comment, index) =>
          comment.isMine &&
          comment.text === input.trim() &&
          !known.has(comment.id) &&
          // New ones come last: the viewer may have said the same on a page that they never opened.
          (pages === 1 || passed + index >= count),
      );
      if (found || !nextCursor || pages === MAX_PAGES) return found;
      passed += items.length;
      ({ items, nextCursor } = await readComments(nextCursor));
    }
  }

  let latestLoad = 0;
  async function read() {
    latestLoad += 1;
    const mine = latestLoad;
    try {
      const answer = await answered(requests.getLedgerInteractions(id, kind));
      const data = { ...answer, comments: wholePage(answer.comments) };
      const arrived = await findSent(data);
      if (mine !== latestLoad) return;
      if (arrived) takeSent(arrived);
      show(data);
    } catch (error) {
      if (mine === latestLoad) throw error; // else a newer answer counts
    }
  }
  const load = () => read().catch(fail);

  async function runChange(act: () => Promise<unknown>) {
    if (store.getSnapshot().isBusy) return;
    change({ isBusy: true, hasFailed: false });
    try {
      await act();
      await read();
    } catch {
      fail();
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
      if (data) await runChange(() => answered(requests.setLedgerLike(id, !data.likedByMe, kind)));
    },

    async addComment() {
      const { input, data } = store.getSnapshot();
      const text = input.trim();
      if (!data || !text || text.length > MAX_COMMENT_LENGTH) return;
      await runChange(async () => {
        const known = new Set(data.comments.items.map((comment) => comment.id));
        sent = { input, known, count: data.commentsCount ?? 0 };
        try {
          takeSent(await answered(requests.createLedgerComment(id, text, kind)));
        } catch (error) {
          if (isOutcomeUnknown(error)) {
            await read();
            if (!sent) return; // it has arrived
          }
          throw error;
        }
      });
    },

    removeComment: (commentId: string) =>
      runChange(async () => {
        await accepted(requests.deleteLedgerComment(id, commentId, kind));
        const { written } = store.getSnapshot();
        change({ written: written.filter((comment) => comment.id !== commentId) });
      }),

    async loadMore() {
      const { data: shown, isBusy, isLoadingMore } = store.getSnapshot();
      const cursor = shown?.comments.nextCursor;
      if (!cursor || isBusy || isLoadingMore) return;
      change({ isLoadingMore: true });
      try {
        const { items, nextCursor } = await readComments(cursor);
        const { data } = store.getSnapshot();
        if (!data || data !== shown) return; // read anew meanwhile, from the first comment on
        const known = new Set(data.comments.items.map((comment) => comment.id));
        const added = items.filter((comment) => !known.has(comment.id));
        show({ ...data, comments: { items: [...data.comments.items, ...added], nextCursor } });
      } catch {
        fail();
      } finally {
        change({ isLoadingMore: false });
      }
    },
  };
}

export type Interactions = ReturnType<typeof createInteractions>;
