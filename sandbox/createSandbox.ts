/*
 * Runs one HTTP server that answers for the servers in SERVERS and also delivers the app. A
 * request to one of those servers passes the network, is read and logged, and gets its answer
 * through the rules; the switches under "/__sandbox/" change this shared state directly. The
 * present world sits in one variable that is read anew for each request, so a reset shows from the
 * next request on. Addresses that fit nothing else go to the development server if its port is
 * given, else to the built app, else they get a 404.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';

import { api } from './api';
import { passSocketToMetro, passToMetro } from './app/passToMetro';
import { serveApp } from './app/serveApp';
import { WORKER_PATH, workerScript } from './app/stagingPage';
import { WEBSITE_PREFIX, websitePage } from './app/website';
import { CORS_HEADERS, readIncoming, send } from './http/exchange';
import { createLog, type LogEntry } from './http/log';
import { sendBytes } from './http/media';
import { createNetwork } from './http/network';
import type { Server } from './http/server';
import { Refusal } from './http/refuse';
import { createRules } from './http/rules';
import { matrix } from './matrix';
import { pictures } from './pictures';
import { seedWorld } from './seed';
import { findSwitch } from './switches';
import { createWorld, type World } from './world/createWorld';

type SandboxOptions = {
  /** 0 takes any free port. */
  port?: number;
  /** Folder of the exported browser app. */
  appDir?: string;
  /** Port of the development server, in place of a built app. */
  metroPort?: number;
};

export type Sandbox = {
  url: string;
  /** The present world; a reset puts a new one in its place. */
  readonly world: World;
  log(): LogEntry[];
  close(): Promise<void>;
};

/**
 * The prefix picks the server, and the root is what readIncoming cuts off the path:
 * "/api/v1/upload/image" reaches the API as "/upload/image", while an empty root leaves the path
 * whole.
 */
const SERVERS: { root: string; prefix: string; server: Server }[] = [
  { root: '/api/v1', prefix: '/api/v1/', server: api },
  { root: '', prefix: '/_matrix/', server: matrix },
  { root: '', prefix: '/media/', server: pictures },
];

/** Starts the stand-in for every server that the app talks to, on the loopback interface. */
export async function createSandbox({
  port = 0,
  appDir,
  metroPort,
}: SandboxOptions = {}): Promise<Sandbox> {
  const rules = createRules();
  const log = createLog();
  const network = createNetwork();
  let world = seedWorld();

  // Stops the old world's clock and homeserver while the variable still points to it. Clearing the
  // rules also lets go the requests they hold; those finish against the old world, which they got
  // as an argument.
  function reset(seed: 'full' | 'empty') {
    world.clock.stop();
    world.rooms.homeserver.stop();
    world = seed === 'full' ? seedWorld() : createWorld();
    rules.clear();
    log.clear();
    network.setAway(false);
  }

  async function answerAs(
    { server, root }: (typeof SERVERS)[number],
    request: IncomingMessage,
    response: ServerResponse,
  ) {
    // While the network is away, carry has already destroyed the response, and the request leaves
    // no log entry.
    if (!network.carry(response)) return;
    const incoming = await readIncoming(request, response, root);
    const entry = log.add(incoming, server.whoAsks(world, incoming)?.handle);
    const answer = await rules.answer(server, world, incoming);
    entry.status = typeof answer === 'string' ? 0 : answer.status;
    if (answer === 'drop') response.destroy();
    else if (answer === 'hang') return;
    else if (Buffer.isBuffer(answer.content)) {
      const headers = { 'Content-Type': answer.type ?? '', ...answer.headers };
      sendBytes(request, response, { bytes: answer.content, headers });
    } else send(response, answer);
  }

  // Goes past network, log and rules, so a switch still works while the network is away or a rule
  // fits every path.
  async function answerSwitch(request: IncomingMessage, response: ServerResponse) {
    const incoming = await readIncoming(request, response, '/__sandbox');
    const found = findSwitch(incoming.method, incoming.path);
    try {
      if (!found) throw new Refusal(404, 'No such switch');
      const result = await found.handler(
        { world, rules, log, network, reset },
        incoming,
        found.ids,
      );
      send(response, { status: 200, json: result ?? {} });
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      send(response, { status: error.status, json: { message: error.message } });
    }
  }

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const { url = '/' } = request;
    const own = SERVERS.find(({ prefix }) => url.startsWith(prefix));
    // Comes before the routing, so a browser's preflight is neither logged nor counted by a rule,
    // and it passes even while the network is away.
    if (request.method === 'OPTIONS') response.writeHead(204, CORS_HEADERS).end();
    else if (own) await answerAs(own, request, response);
    else if (url.startsWith('/__sandbox/')) await answerSwitch(request, response);
    else if (url === WORKER_PATH) {
      send(response, { status: 200, type: 'text/javascript', content: workerScript });
    } else if (url.startsWith(WEBSITE_PREFIX)) {
      send(response, { status: 200, type: 'text/html', content: websitePage(url) });
    } else if (metroPort) passToMetro(metroPort, request, response);
    else if (appDir) await serveApp(appDir, request, response);
    else send(response, { status: 404 });
  }

  const server = createServer((request, response) => {
    answer(request, response).catch((error) => {
      // A malformed escape such as "/%E0" makes decodeURIComponent throw in serveApp; the address
      // is at fault, so the caller gets a 400.
      if (error instanceof URIError) return send(response, { status: 400 });
      console.error(`${request.method} ${request.url} failed:`, error);
      response.destroy();
    });
  });
  // A browser repeats a request by itself when a connection that it used before breaks: "drop" would
  // lose no answer then.
  server.maxRequestsPerSocket = 1;
  if (metroPort) {
    server.on('upgrade', (request, socket, head) =>
      passSocketToMetro(metroPort, request, socket as Socket, head),
    );
  }
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', resolve);
  });

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    // A getter, because reset assigns a new world to the variable and a plain property would keep
    // the first one.
    get world() {
      return world;
    },
    log: log.entries,
    close() {
      world.clock.stop();
      // server.close waits for open connections, and a hung answer would keep it waiting, so they
      // are broken off first.
      server.closeAllConnections();
      return new Promise((resolve) => server.close(() => resolve()));
    },
  };
}
