import type { EventType, MatrixClient } from 'matrix-js-sdk';

/** People, and the rooms that one has with nobody but them. */
const DIRECT_ROOMS = 'm.direct' as EventType.Direct;

const lastWrites = new WeakMap<MatrixClient, Promise<void>>();

async function addRoom(client: MatrixClient, roomId: string, inviter: string) {
  const rooms: Record<string, string[]> = client.getAccountData(DIRECT_ROOMS)?.getContent() ?? {};
  const known = rooms[inviter] ?? [];
  if (known.includes(roomId)) return;
  await client.setAccountData(DIRECT_ROOMS, { ...rooms, [inviter]: [...known, roomId] });
}

/** Notes for all clients of the account whose direct room this is. Never fails. */
export function recordDirectRoom(
  client: MatrixClient,
  roomId: string,
  inviter: string | undefined,
): Promise<void> {
  if (!inviter) return Promise.resolve();
  // Every write sends the whole list, so two at a time would lose an entry.
  const write = (lastWrites.get(client) ?? Promise.resolve())
    .then(() => addRoom(client, roomId, inviter))
    .catch(() => {
      // The room works without it.
    });
  lastWrites.set(client, write);
  return write;
}
