import type { MatrixClient, Method } from 'matrix-js-sdk';

import { MESSAGE } from '../libraryNames';
import { roomPath } from '../roomEvents';

type SentMessage = {
  event_id: string;
  sender: string;
  origin_server_ts: number;
  content: Record<string, unknown>;
};

const MESSAGES = '500';

/** Looks through what the user has said in a room: the newest, or those before a place to page back from. */
export async function findOnServer(
  client: MatrixClient,
  { roomId, from }: { roomId: string; from?: string },
  isWanted: (message: SentMessage) => boolean,
): Promise<string | undefined> {
  const myUserId = client.getUserId();
  const { chunk } = await client.http.authedRequest<{ chunk: SentMessage[] }>(
    'GET' as Method.Get,
    roomPath(roomId, 'messages'),
    {
      ...{ dir: 'b', limit: MESSAGES, ...(from && { from }) },
      filter: JSON.stringify({ senders: [myUserId], types: [MESSAGE] }),
    },
  );
  return chunk.find((message) => message.sender === myUserId && isWanted(message))?.event_id;
}
