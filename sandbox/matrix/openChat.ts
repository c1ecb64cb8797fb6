/*
 * Runs a homeserver behind a real HTTP server on the loopback address, for clients whose sessions
 * come by default from that same homeserver.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import { readIncoming, send } from '../http/exchange';
import { type ChatSession, createChatClients } from './chatClients';
import { createHomeserver } from './createHomeserver';

/** A homeserver of its own on a free port, with clients for its users. */
export async function openChat() {
  const homeserver = createHomeserver();
  const http = createServer(async (request, response) =>
    send(response, await homeserver.handle(await readIncoming(request, response, ''))),
  );
  // Port 0 lets the system choose, so the address can be read only once listening has begun.
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
  const clients = createChatClients(`http://127.0.0.1:${(http.address() as AddressInfo).port}`);

  return {
    homeserver,
    makeClient: (userId: string, session: ChatSession = homeserver.ensureSession(userId)) =>
      clients.make(userId, session),
    signIn: (userId: string) => clients.start(userId, homeserver.ensureSession(userId)),
    async close() {
      clients.stop();
      // `http.close` calls back only when no connection is left, so open ones are cut first.
      http.closeAllConnections();
      await new Promise((resolve) => http.close(resolve));
    },
  };
}
