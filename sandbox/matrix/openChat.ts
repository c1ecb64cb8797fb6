import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import { createClient, type MatrixClient } from 'matrix-js-sdk';

import { readIncoming, send } from '../http/exchange';
import { createHomeserver } from './createHomeserver';

/** Asks again and again until there is an answer; a test that waits in vain runs into its time limit. */
export async function until<T>(read: () => T | undefined | null | false): Promise<T> {
  for (;;) {
    const value = read();
    if (value) return value;
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

/** A homeserver of its own on a free port, and clients of the library that the app uses. */
export async function openChat(options?: Parameters<typeof createHomeserver>[0]) {
  const homeserver = createHomeserver(options);
  const http = createServer(async (request, response) =>
    send(response, await homeserver.handle(await readIncoming(request, response, ''))),
  );
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
  const baseUrl = `http://127.0.0.1:${(http.address() as AddressInfo).port}`;
  const clients: MatrixClient[] = [];

  function makeClient(userId: string, session = homeserver.ensureSession(userId)) {
    const client = createClient({ baseUrl, userId, ...session });
    clients.push(client);
    return client;
  }

  return {
    homeserver,
    baseUrl,
    makeClient,
    /** Starts a client as the app does, and waits until it knows its rooms. */
    async signIn(userId: string) {
      const client = makeClient(userId);
      await client.startClient({ initialSyncLimit: 30 });
      await until(() => client.isInitialSyncComplete());
      return client;
    },
    async close() {
      for (const client of clients) client.stopClient();
      homeserver.stop();
      http.closeAllConnections();
      await new Promise((resolve) => http.close(resolve));
    },
  };
}
