import { accepted } from '@/services/api/accepted';
import type { ApiEnvelope, BlockedEntry } from '@/services/api/types';
import { createSignal } from '@/store/createSignal';

import { createBriefMemory } from './createBriefMemory';

/** Since when, in milliseconds, the user wants to hear nothing more from a room or a person. */
type Blocks = { rooms: Map<string, number>; people: Map<string, number> };

function readBlocks(entries: BlockedEntry[] | null | undefined): Blocks {
  const blocks: Blocks = { rooms: new Map(), people: new Map() };
  for (const { blockedType, createdAt, roomId, matrixUserId } of entries ?? []) {
    const blockedAt = Date.parse(createdAt) || 0;
    if (blockedType === 'user' && roomId) blocks.rooms.set(roomId, blockedAt);
    if (matrixUserId) blocks.people.set(matrixUserId, blockedAt);
  }
  return blocks;
}

/** Whom the user has blocked, as the chat needs it: at once, and by the chat server's names. */
export function createBlockList(
  getBlockedList: () => Promise<ApiEnvelope<BlockedEntry[]>>,
  now?: () => number,
) {
  const memory = createBriefMemory(async () => readBlocks(await accepted(getBlockedList())), now);
  const news = createSignal();

  /**
   * Waits for the first list only: nobody should stand before a chat that the phone already has because
   * of a list that hardly ever changes. Whoever subscribes hears of a newer one. Without an answer the
   * last list goes on counting.
   */
  async function ready(): Promise<void> {
    const known = memory.latest();
    const newest = memory.get().then(
      (blocks) => {
        if (blocks !== known) news.notify();
      },
      () => {},
    );
    if (!known) await newest;
  }

  return {
    blockedRoomsReady: ready,
    subscribeBlocks: news.subscribe,
    /** When the other person of a direct room was blocked. Asks in the background if nobody has. */
    blockedAtForRoom(roomId: string): number | undefined {
      const blocks = memory.latest();
      if (!blocks) void ready();
      return blocks?.rooms.get(roomId);
    },
    /** Whether somebody, by their name on the chat server, was blocked when they said something. */
    wasBlocked: (matrixUserId: string, at: number) =>
      at > (memory.latest()?.people.get(matrixUserId) ?? Infinity),
    hasBlockedPeople: () => (memory.latest()?.people.size ?? 0) > 0,
    /** After each block and unblock: rooms and badges follow the new list as soon as it is there. */
    clearBlockedRoomsCache() {
      memory.expire();
      void ready();
    },
    /** For another account. */
    forgetBlocks: memory.forget,
  };
}

export type BlockList = ReturnType<typeof createBlockList>;
