// npm run dev: hot reload. The sandbox stands in front and passes what isn't its own on to Metro.
import { spawn } from 'node:child_process';

import { installPackages } from './install.mjs';
import { bin, root } from './run.mjs';

await installPackages();

const port = Number(process.env.PORT ?? 4400);
const metroPort = port + 1;
const start = (command, args, env = {}) =>
  spawn(command, args, { cwd: root, stdio: 'inherit', env: { ...process.env, ...env } });

const [node, expo] = bin('expo/bin/cli');
const metro = start(node, [expo, 'start', '--web', '--port', String(metroPort)], {
  EXPO_NO_TELEMETRY: '1',
  EXPO_OFFLINE: '1',
  BROWSER: 'none',
  TAVRIN_BUILD_ENV: 'staging',
});
const [, tsx] = bin('tsx/dist/cli.mjs');
const sandbox = start(node, [
  tsx,
  'sandbox/main.ts',
  '--port',
  String(port),
  '--metro',
  String(metroPort),
]);

const children = [metro, sandbox];
const end = () => children.forEach((child) => child.kill());
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, end);
for (const child of children) {
  child.on('close', (code) => {
    end();
    process.exitCode ??= code ?? 0;
  });
}
