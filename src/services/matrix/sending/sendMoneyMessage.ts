import type { MatrixClient } from 'matrix-js-sdk';

import type { Outbox } from './createOutbox';
import { findOnServer } from './findOnServer';
import type { MessageContent } from './messageContents';
import { hasOlderEvents } from '../rooms/pageBack';
import { contentOf, loadedEvents } from '../roomEvents';

type Content = Record<string, unknown>;

/** What names the money that a message is about; each message has one of them. */
const MONEY_IDS = ['operation_id', 'gift_id', 'transfer_id'];
const isSameMoney = (one: Content, other: Content) =>
  MONEY_IDS.every((key) => one[key] === other[key]);

/**
 * Sends a message that must stand in the room exactly once, however often it is sent. The chat server
 * knows it by its transaction id, but only within one sign-in: so what has arrived already isn't sent
 * again. `check` fails when the sender has gone meanwhile. Gives the server's name for the message.
 */
export async function sendMoneyMessage(
  outbox: Outbox,
  client: MatrixClient,
  {
    roomId,
    content,
    txnId,
    check,
  }: { roomId: string; content: MessageContent; txnId: string; check: () => unknown },
): Promise<string> {
  const room = client.getRoom(roomId);
  const findArrived = () =>
    room &&
    loadedEvents(room)
      .find(
        (event) =>
          event.getSender() === client.getUserId() && isSameMoney(contentOf(event), content),
      )
      ?.getId();
  const findOwn = () =>
    outbox.messagesOf(roomId).find((message) => isSameMoney(message.content, content));

  if (room && !findArrived() && !findOwn() && hasOlderEvents(room)) {
    const from = room.oldState.paginationToken ?? undefined;
    const older = await findOnServer(client, { roomId, from }, (message) =>
      isSameMoney(message.content, content),
    ).catch(() => {
      // Without the history the transaction id has to do.
    });
    if (older) return older;
    await check();
  }
  const arrived = findArrived();
  if (arrived) return arrived;
  const own = findOwn();
  return own ? outbox.repeat(client, own) : outbox.post(client, { roomId, content, txnId });
}
