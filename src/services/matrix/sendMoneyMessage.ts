import type { ISendEventResponse, MatrixClient, Method } from 'matrix-js-sdk';

import { MESSAGE } from './libraryNames';
import type { MessageContent } from './messageContents';
import { loadedEvents } from './roomEvents';
import { sendMessage } from './sendMessage';

/**
 * Sends a message that must stand in the room exactly once, however often it is sent. The chat server
 * knows it by its transaction id. The library doesn't: it would refuse a repeat, or show it twice. So a
 * repeat goes past it, and the next sync turns the failed row into a sent one.
 */
export async function sendMoneyMessage(
  client: MatrixClient,
  roomId: string,
  content: MessageContent,
  txnId: string,
): Promise<ISendEventResponse> {
  const room = client.getRoom(roomId);
  const earlier = (room ? loadedEvents(room) : []).find(
    (event) =>
      event.getSender() === client.getUserId() &&
      event.getContent().operation_id === content.operation_id,
  );
  // Another sign-in may have sent it, and the server wouldn't know the transaction of that one.
  const hasArrived = earlier?.status === null || earlier?.status === 'sent';
  if (earlier && hasArrived) return { event_id: earlier.getId()! };
  if (!earlier && !room?.getEventForTxnId(txnId))
    return sendMessage(client, roomId, content, txnId);
  const path = ['rooms', roomId, 'send', MESSAGE, txnId].map(encodeURIComponent).join('/');
  return client.http.authedRequest('PUT' as Method.Put, `/${path}`, undefined, content);
}
