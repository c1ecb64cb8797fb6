import { plainStore } from '@/platform/plainStore';

const MOST_ROOMS = 20;
const LONGEST_ID = 1024;

const isRoomId = (entry: unknown): entry is string =>
  typeof entry === 'string' && entry.startsWith('!') && entry.length <= LONGEST_ID;

/** Under which key an account's list lies. */
export const recentRoomsKey = (apiBaseUrl: string, userId: string) =>
  `share.recentFriendRooms.v2:${encodeURIComponent(apiBaseUrl)}:${encodeURIComponent(userId)}`;

/** The rooms of friends that something was shared with, the latest first. */
export async function readRecents(key: string): Promise<string[]> {
  try {
    const stored: unknown = JSON.parse((await plainStore.getItem(key)) ?? '[]');
    if (!Array.isArray(stored)) return [];
    return [...new Set(stored.filter(isRoomId))].slice(0, MOST_ROOMS);
  } catch {
    return []; // only the order of the friends depends on it
  }
}

const writes = new Map<string, Promise<void>>();

/** Puts a room first. Two quick ones wait for each other, so that neither is lost; it never fails. */
export function pushRecent(key: string, roomId: string): Promise<void> {
  async function write() {
    const others = (await readRecents(key)).filter((room) => room !== roomId);
    const rooms = [roomId, ...others].slice(0, MOST_ROOMS);
    await plainStore.setItem(key, JSON.stringify(rooms)).catch(() => {
      // What was shared has arrived all the same.
    });
  }
  const written = (writes.get(key) ?? Promise.resolve()).then(write).then(() => {
    if (writes.get(key) === written) writes.delete(key);
  });
  writes.set(key, written);
  return written;
}
