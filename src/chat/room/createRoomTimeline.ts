import type { MatrixClient, Room } from 'matrix-js-sdk';

import type { Foreground } from '@/platform/foreground/types';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type { NoticeChannel } from '@/services/api/types';
import type { ChatMessage } from '@/services/matrix';
import { groupIdOf, nameOf } from '@/services/matrix/roomEvents';
import { throttle } from '@/services/matrix/throttle';
import { createStore } from '@/store/createStore';

type Chat = Pick<
  typeof import('@/services/matrix'),
  | 'getMatrixClient'
  | 'getMatrixClientIfReady'
  | 'subscribeClientReset'
  | 'waitForRoom'
  | 'subscribeRoom'
  | 'roomMessages'
  | 'loadOlderMessages'
  | 'markRoomRead'
> & {
  blockedRoomsReady(): Promise<void>;
  foreground: Foreground;
};

/** What one look at the room found. Work that waits belongs to one visit and ends with it. */
export type RoomVisit = {
  readonly client: MatrixClient;
  readonly room: Room;
  readonly myUserId: string;
};

type TimelineState = {
  phase: 'loading' | 'failed' | 'ready';
  /** Oldest first. They stay while the room is covered, so that nothing flashes on the way back. */
  messages: readonly ChatMessage[];
  /**
   * Whether there are older ones: "hidden" after so many pages without anything to show that the next
   * ones wait for a press.
   */
  older: 'idle' | 'loading' | 'failed' | 'hidden' | 'none';
  /** Loads the pictures of the room. */
  accessToken: string;
  myUserId: string;
  /** What the room itself says, once it has loaded. */
  name?: string;
  groupId?: string;
};

const ENOUGH_MESSAGES = 20;
const FILL_PAGES = 5;
/** What hides most of a history, like the joins of a large group, is passed in larger steps. */
const LARGE_PAGE = 100;
const MOST_PAGES = 50;
const MARK_EVERY_MS = 1000;
const RETRY_OLDER_MS = 5000;
const RETRY_ROOM_MS = 10_000;

const isSameList = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((item, at) => item === other[at]);

/** The messages of one room, for as long as somebody looks at it. */
export function createRoomTimeline(roomId: string, chat: Chat) {
  const store = createStore<TimelineState>({
    phase: 'loading',
    messages: [],
    older: 'idle',
    accessToken: '',
    myUserId: '',
  });
  const change = (changes: Partial<TimelineState>) =>
    store.set({ ...store.getSnapshot(), ...changes });

  let visit: RoomVisit | undefined;
  let channel: NoticeChannel | null = null;
  /** There may be messages in view that nobody has marked as read. */
  let isUnmarked = true;
  let byId = new Map<string, ChatMessage>();
  /** What somebody reads far above the newest messages. */
  let inView: ChatMessage | undefined;
  /** So many messages came at once that those in view aren't loaded any more. */
  let isGapOpen = false;
  let retry: ReturnType<typeof setTimeout> | undefined;

  const marking = throttle(() => {
    isUnmarked = !chat.foreground.getSnapshot();
    if (isUnmarked) return; // what arrives now is seen on the way back
    const client = visit?.client;
    const isSameClient = () => chat.getMatrixClientIfReady() === client;
    chat.markRoomRead(roomId, isSameClient).catch(() => {
      isUnmarked = true; // the next look at the room tries again
    });
  }, MARK_EVERY_MS);

  const hasLost = (messages: readonly ChatMessage[], { eventId, timestamp }: ChatMessage) =>
    !messages.some((message) => message.eventId === eventId) &&
    (messages[0]?.timestamp ?? Infinity) > timestamp;

  function refresh() {
    if (!visit || !chat.foreground.getSnapshot()) return;
    const { client, room, myUserId } = visit;
    const messages = chat.roomMessages(room, myUserId, client, channel ?? undefined);
    isGapOpen = inView !== undefined && hasLost(messages, inView);
    if (isGapOpen) return void readBack(() => true); // until then the former ones stay
    if (!isSameList(messages, store.getSnapshot().messages)) {
      byId = new Map(messages.map((message) => [message.eventId, message]));
      const { older } = store.getSnapshot();
      // After a gap, a history that was read to its beginning has a part that wasn't.
      change({ messages, older: older === 'none' ? 'idle' : older });
      isUnmarked = true;
    }
    if (isUnmarked) marking.call();
  }

  /** Loads older messages until there are enough, or the history ends. Others may hide whole pages of it. */
  async function readBack(isEnough: () => boolean) {
    const mine = visit;
    if (!mine || store.getSnapshot().older === 'loading') return;
    clearTimeout(retry);
    change({ older: 'loading' });
    let older: TimelineState['older'] = 'idle';
    let pages = 0;
    try {
      while (older === 'idle' && chat.foreground.getSnapshot() && (isGapOpen || !isEnough())) {
        pages += 1;
        const limit = pages > FILL_PAGES ? LARGE_PAGE : undefined;
        const hasMore = await chat.loadOlderMessages(roomId, limit);
        if (visit !== mine) return;
        if (!hasMore) older = 'none';
        else if (pages === MOST_PAGES) older = 'hidden';
        if (older !== 'idle') inView = undefined;
        refresh();
      }
      change({ older });
    } catch {
      if (visit !== mine) return;
      change({ older: 'failed' });
      retry = setTimeout(() => void readBack(isEnough), RETRY_OLDER_MS);
    }
  }

  /** Looks for something to read, where the chat server's first answer held little of it. */
  function fill() {
    let pages = -1;
    return readBack(() => {
      const { messages } = store.getSnapshot();
      pages += 1;
      const isFull = messages.length >= ENOUGH_MESSAGES && messages.some(({ isMe }) => !isMe);
      return isFull || (messages.length > 0 && pages >= FILL_PAGES);
    });
  }

  /** Ends what belongs to the present look at the room. */
  function endVisit() {
    marking.finish();
    clearTimeout(retry);
    visit = undefined;
    isUnmarked = true;
    change({ older: 'idle' });
  }

  async function load(isCurrent: () => boolean) {
    try {
      const client = await chat.getMatrixClient();
      const room = isCurrent() && (await chat.waitForRoom(roomId));
      if (!isCurrent()) return;
      if (!room) return change({ phase: 'failed' });
      // The first list hides already what blocked people said.
      await chat.blockedRoomsReady();
      if (!isCurrent()) return;
      const myUserId = client.getUserId() ?? '';
      visit = { client, room, myUserId };
      refresh();
      change({
        ...{ phase: 'ready', myUserId, accessToken: client.getAccessToken() ?? '' },
        ...{ name: nameOf(room, myUserId), groupId: groupIdOf(room) },
      });
      void fill();
    } catch (error) {
      if (!isCurrent()) return;
      change({ phase: 'failed' });
      if (!isOutcomeUnknown(error)) return;
      // Nobody was reached, and maybe nobody else asks for the chat server again.
      retry = setTimeout(() => {
        if (chat.foreground.getSnapshot()) void load(isCurrent);
      }, RETRY_ROOM_MS);
    }
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    refresh,

    /** Null while the room is covered or loads. */
    getVisit: () => visit ?? null,

    findMessage: (eventId: string) => byId.get(eventId),

    /** Known for the notice room only: there the bot's messages say more than their text. */
    setChannel(known: NoticeChannel | null) {
      channel = known;
      refresh();
    },

    /** Loads the room and follows it, until the function that it gives is called. */
    follow(): () => void {
      if (!roomId) {
        change({ phase: 'failed' });
        return () => {};
      }
      let latest = 0;
      const begin = () => {
        endVisit();
        if (store.getSnapshot().phase === 'failed') change({ phase: 'loading' });
        latest += 1;
        const mine = latest;
        void load(() => mine === latest);
      };
      begin();
      // A room that couldn't be loaded may have been made, or the chat server be back.
      const look = () => (store.getSnapshot().phase === 'failed' ? begin() : refresh());
      const subscriptions = [
        chat.subscribeClientReset(begin),
        chat.subscribeRoom(roomId, look),
        chat.foreground.subscribe((isForeground) => isForeground && look()),
      ];
      return () => {
        latest = -1;
        endVisit();
        subscriptions.forEach((unsubscribe) => unsubscribe());
      };
    },

    /** Until something more can be read. */
    loadOlder() {
      const { length } = store.getSnapshot().messages;
      return readBack(() => store.getSnapshot().messages.length > length);
    },

    /** What the reader sees; null at the newest messages, where they want to see what comes. */
    setInView(eventId: string | null) {
      inView = eventId === null ? undefined : byId.get(eventId);
      if (isGapOpen && !inView) refresh();
    },
  };
}

export type RoomTimeline = ReturnType<typeof createRoomTimeline>;
