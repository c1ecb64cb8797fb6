import type { MatrixClient, Room } from 'matrix-js-sdk';

import type { Foreground } from '@/platform/foreground/types';
import type { NoticeChannel } from '@/services/api/types';
import type { ChatMessage } from '@/services/matrix';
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
  /** Event ids of the failed messages that are being sent again. */
  readonly resending: Set<string>;
};

type TimelineState = {
  phase: 'loading' | 'failed' | 'ready';
  /** Oldest first. They stay while the room is covered, so that nothing flashes on the way back. */
  messages: readonly ChatMessage[];
  isLoadingOlder: boolean;
  /** Loads the pictures of the room. */
  accessToken: string;
  myUserId: string;
};

const ENOUGH_MESSAGES = 20;
const FILL_ROUNDS = 5;

const isSameList = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((item, at) => item === other[at]);

/** The messages of one room, for as long as somebody looks at it. */
export function createRoomTimeline(roomId: string, chat: Chat) {
  const store = createStore<TimelineState>({
    phase: 'loading',
    messages: [],
    isLoadingOlder: false,
    accessToken: '',
    myUserId: '',
  });
  const change = (changes: Partial<TimelineState>) =>
    store.set({ ...store.getSnapshot(), ...changes });

  let visit: RoomVisit | undefined;
  let channel: NoticeChannel | null = null;
  let newestRead = '';
  let byId = new Map<string, ChatMessage>();

  function markRead({ eventId }: ChatMessage, mine: RoomVisit) {
    if (eventId === newestRead) return;
    newestRead = eventId;
    const isLooking = () =>
      visit === mine &&
      chat.foreground.getSnapshot() &&
      chat.getMatrixClientIfReady() === mine.client;
    chat.markRoomRead(roomId, isLooking).catch(() => {
      // The next message marks this one, too.
    });
  }

  function refresh() {
    if (!visit || !chat.foreground.getSnapshot()) return;
    const { client, room, myUserId } = visit;
    const messages = chat.roomMessages(room, myUserId, client, channel ?? undefined);
    if (!isSameList(messages, store.getSnapshot().messages)) {
      byId = new Map(messages.map((message) => [message.eventId, message]));
      change({ messages });
    }
    const newest = messages.findLast(({ status }) => status === 'sent');
    if (newest) markRead(newest, visit);
  }

  /** Looks for something to read, where the chat server's first answer held little of it. */
  async function fill(isCurrent: () => boolean) {
    for (let round = 0; round < FILL_ROUNDS; round += 1) {
      const { messages } = store.getSnapshot();
      if (messages.length >= ENOUGH_MESSAGES && messages.some(({ isMe }) => !isMe)) return;
      const hasGrown = await chat.loadOlderMessages(roomId).catch(() => false);
      if (!isCurrent()) return;
      refresh();
      if (!hasGrown) return;
    }
  }

  async function load(isCurrent: () => boolean) {
    if (store.getSnapshot().phase === 'failed') change({ phase: 'loading' });
    try {
      const client = await chat.getMatrixClient();
      const room = isCurrent() && (await chat.waitForRoom(roomId));
      if (!isCurrent()) return;
      if (!room) return change({ phase: 'failed' });
      // The first list hides already what blocked people said.
      await chat.blockedRoomsReady();
      if (!isCurrent()) return;
      const myUserId = client.getUserId() ?? '';
      visit = { client, room, myUserId, resending: new Set() };
      refresh();
      change({ phase: 'ready', myUserId, accessToken: client.getAccessToken() ?? '' });
      void fill(isCurrent);
    } catch {
      if (isCurrent()) change({ phase: 'failed' });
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
        visit = undefined;
        newestRead = '';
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
        chat.foreground.subscribe((isForeground) => isForeground && refresh()),
      ];
      return () => {
        latest = -1;
        visit = undefined;
        newestRead = '';
        subscriptions.forEach((unsubscribe) => unsubscribe());
      };
    },

    async loadOlder() {
      if (!roomId || store.getSnapshot().isLoadingOlder) return;
      change({ isLoadingOlder: true });
      await chat.loadOlderMessages(roomId).catch(() => {
        // Scrolling up again asks again.
      });
      refresh();
      change({ isLoadingOlder: false });
    },
  };
}

export type RoomTimeline = ReturnType<typeof createRoomTimeline>;
