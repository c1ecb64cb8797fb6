import type { ISendEventResponse, MatrixClient, Method } from 'matrix-js-sdk';

import { MESSAGE } from './libraryNames';
import type { MessageContent } from './messageContents';
import { loadedEvents } from './roomEvents';
import { sendMessage } from './sendMessage';

/** Whether the room shows this device's, or this user's, message about the operation already. */
function isInRoom(client: MatrixClient, roomId: string, content: MessageContent, txnId: string) {
  const room = client.getRoom(roomId);
  if (!room) return false;
  const isSame = (event: ReturnType<typeof loadedEvents>[number]) =>
    event.getSender() === client.getUserId() &&
    event.getContent().operation_id === content.operation_id;
  return room.getEventForTxnId(txnId) !== undefined || loadedEvents(room).some(isSame);
}

/**
 * Sends a message that must stand in the room exactly once, however often it is sent. The chat server
 * knows it by its transaction id. The library doesn't: it would refuse a repeat, or show it twice. So a
 * repeat goes past it, and the next sync turns a failed row into a sent one.
 */
export async function sendMoneyMessage(
  client: MatrixClient,
  roomId: string,
  content: MessageContent,
  txnId: string,
): Promise<ISendEventResponse> {
  if (!isInRoom(client, roomId, content, txnId)) {
    return sendMessage(client, roomId, content, txnId);
  }
  const path = ['rooms', roomId, 'send', MESSAGE, txnId].map(encodeURIComponent).join('/');
  return client.http.authedRequest('PUT' as Method.Put, `/${path}`, undefined, content);
}
