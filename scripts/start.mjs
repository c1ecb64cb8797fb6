// npm start: the app in a browser, against the sandbox.
import { spawn } from 'node:child_process';

import { buildBrowserApp } from './build.mjs';
import { installPackages } from './install.mjs';
import { bin, root } from './run.mjs';

// Packages go in before the build, and the build ends before the sandbox is told to use dist-web.
await installPackages();
await buildBrowserApp();

const port = process.env.PORT ?? '4400';
const [node, tsx] = bin('tsx/dist/cli.mjs');
const sandbox = spawn(node, [tsx, 'sandbox/main.ts', '--port', port, '--app', 'dist-web'], {
  cwd: root,
  stdio: 'inherit',
});
// Signals are only passed on: this process ends when the sandbox closes, with its code, or 0 if a
// signal ended it.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => sandbox.kill(signal));
sandbox.on('close', (code) => process.exit(code ?? 0));
