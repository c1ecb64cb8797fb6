import type { ISendEventResponse, MatrixClient, TimelineEvents } from 'matrix-js-sdk';

import { MESSAGE } from './libraryNames';
import type { MessageContent } from './messageContents';

/** The message stands in the room at once, and says there when it couldn't be sent. */
export const sendMessage = (
  client: MatrixClient,
  roomId: string,
  content: MessageContent,
  txnId?: string,
): Promise<ISendEventResponse> =>
  // The library knows only the kinds of message that every client has.
  client.sendEvent(roomId, MESSAGE, content as unknown as TimelineEvents[typeof MESSAGE], txnId);
