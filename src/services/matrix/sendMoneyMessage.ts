import type { ISendEventResponse, MatrixClient, Method, Room } from 'matrix-js-sdk';

import { MESSAGE } from './libraryNames';
import type { MessageContent } from './messageContents';
import { hasArrived, loadedEvents } from './roomEvents';
import { sendMessage } from './sendMessage';

type Content = Record<string, unknown>;
type Page = { chunk: { event_id: string; sender: string; content: Content }[] };

/** What names the money that a message is about; each message has one of them. */
const MONEY_IDS = ['operation_id', 'gift_id', 'transfer_id'];
const isSameMoney = (one: Content, other: Content) =>
  MONEY_IDS.every((key) => one[key] === other[key]);

const OLDER_MESSAGES = '500';

const pathOf = (...parts: string[]) => `/rooms/${parts.map(encodeURIComponent).join('/')}`;

function findLoaded(room: Room, myUserId: string | null, content: Content) {
  const copies = loadedEvents(room).filter(
    (event) => event.getSender() === myUserId && isSameMoney(event.getContent(), content),
  );
  return copies.find(hasArrived) ?? copies[0];
}

/** Looks through the user's own messages before the loaded ones. */
async function findOlder(client: MatrixClient, room: Room, content: Content) {
  const from = room.oldState.paginationToken;
  const myUserId = client.getUserId();
  if (from === null || !myUserId) return undefined;
  const { chunk } = await client.http.authedRequest<Page>(
    'GET' as Method.Get,
    pathOf(room.roomId, 'messages'),
    {
      ...{ dir: 'b', from, limit: OLDER_MESSAGES },
      filter: JSON.stringify({ senders: [myUserId], types: [MESSAGE] }),
    },
  );
  return chunk.find((event) => event.sender === myUserId && isSameMoney(event.content, content));
}

/**
 * Sends a message that must stand in the room exactly once, however often it is sent. The chat server
 * knows it by its transaction id, but only within one sign-in: so what has arrived already isn't sent
 * again. `check` fails when the sender has gone meanwhile.
 */
export async function sendMoneyMessage(
  client: MatrixClient,
  roomId: string,
  content: MessageContent,
  { txnId, check }: { txnId: string; check: () => unknown },
): Promise<ISendEventResponse> {
  const room = client.getRoom(roomId);
  const find = () => room && findLoaded(room, client.getUserId(), content);
  if (room && !find()) {
    const older = await findOlder(client, room, content).catch(() => {
      // Without the history the transaction id has to do.
    });
    if (older) return { event_id: older.event_id };
    await check();
  }
  const earlier = find();
  if (earlier && hasArrived(earlier)) return { event_id: earlier.getId()! };
  if (!earlier && !room?.getEventForTxnId(txnId))
    return sendMessage(client, roomId, content, txnId);
  // The library would refuse a repeat, or show it twice. So it goes past the library, and the next sync
  // turns the failed row into a sent one.
  const path = pathOf(roomId, 'send', MESSAGE, txnId);
  return client.http.authedRequest('PUT' as Method.Put, path, undefined, content);
}
