import { createClient, type MatrixClient } from 'matrix-js-sdk';

/** Asks again and again; a test that waits in vain runs into its time limit. */
export async function until<T>(read: () => T | undefined | null | false): Promise<T> {
  for (;;) {
    const value = read();
    if (value) return value;
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

/** The library writes a diary, and leaves timers behind that would keep the tests from ending. */
export function quietLibrary() {
  for (const level of ['debug', 'info', 'warn', 'error'] as const) {
    jest.spyOn(console, level).mockImplementation(() => {});
  }
  const { setTimeout } = globalThis;
  jest
    .spyOn(globalThis, 'setTimeout')
    .mockImplementation((work, ms) => setTimeout(work, ms).unref());
}

export type ChatSession = { accessToken: string; deviceId: string };

/** Clients of the library that the app uses, for tests of the server. */
export function createChatClients(baseUrl: string) {
  const clients: MatrixClient[] = [];

  function make(userId: string, { accessToken, deviceId }: ChatSession) {
    const client = createClient({ baseUrl, userId, accessToken, deviceId });
    clients.push(client);
    return client;
  }

  return {
    make,
    /** Starts a client as the app does, and waits until it knows its rooms. */
    async start(userId: string, session: ChatSession) {
      const client = make(userId, session);
      await client.startClient({ initialSyncLimit: 30 });
      await until(() => client.isInitialSyncComplete());
      return client;
    },
    stop() {
      for (const client of clients) client.stopClient();
    },
  };
}
