// npm run dev: hot reload. The sandbox stands in front and passes what isn't its own on to Metro.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { createInterface } from 'node:readline';

import { installPackages } from './install.mjs';
import { bin, root, sandboxBuild } from './run.mjs';

async function freePort() {
  // Port 0 lets the system pick a free one. The server only serves to learn its number and is
  // closed so that Metro can listen there.
  const server = createServer().listen(0);
  await once(server, 'listening');
  const { port } = server.address();
  server.close();
  return String(port);
}

await installPackages();

const port = process.env.PORT ?? '4400';
const metroPort = await freePort();
const [node, expo] = bin('expo/bin/cli');
const [, tsx] = bin('tsx/dist/cli.mjs');

/**
 * Metro's output is piped so that it can be filtered line by line below; its errors go straight to
 * the terminal.
 */
const metro = spawn(node, [expo, 'start', '--web', '--localhost', '--port', metroPort], {
  cwd: root,
  stdio: ['ignore', 'pipe', 'inherit'],
  env: {
    ...process.env,
    EXPO_NO_TELEMETRY: '1',
    EXPO_OFFLINE: '1',
    BROWSER: 'none',
    ...sandboxBuild,
  },
});
const sandbox = spawn(node, [tsx, 'sandbox/main.ts', '--port', port, '--metro', metroPort], {
  cwd: root,
  stdio: 'inherit',
});

// Metro's own address would lead people past the sandbox.
createInterface({ input: metro.stdout }).on('line', (line) => {
  if (!line.startsWith('Waiting on')) console.log(line);
});

const children = [metro, sandbox];
const end = () => children.forEach((child) => child.kill());
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, end);
// The two live and die together: when one closes, the other is stopped. The first to close sets
// the exit code; if the sandbox ends with 1 and Metro is then killed, the result stays 1. A child
// ended by a signal has no code and counts as 0.
for (const child of children) {
  child.on('close', (code) => {
    end();
    process.exitCode ??= code ?? 0;
  });
}
