import { spawn } from 'node:child_process';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

export const expoEnv = { EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', CI: '1' };

/** The build settings of everything that talks to the sandbox, whatever the shell has set. */
export const sandboxBuild = { TAVRIN_BUILD_ENV: 'staging', TAVRIN_API_BASE_URL: '' };

class Reason extends Error {}

/** Ends the script with one line a person can act on. */
export function giveUp(line) {
  throw new Reason(line);
}

// `process.exit` would cut a long output short, and the reason has to stand below it.
process.on('uncaughtException', (error) => {
  process.exitCode = 1;
  const text = error instanceof Reason ? `\n${error.message}` : error;
  process.stdout.write('', () => console.error(text));
});

/** Runs a command in the project's folder; resolves with its exit code and everything it printed. */
export function run(command, args, { env = {}, cwd = root, show = false, onOutput } = {}) {
  return new Promise((resolve) => {
    const child = spawn(command, args, {
      cwd,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    const take = (chunk) => {
      output += chunk;
      if (show) process.stdout.write(chunk);
      onOutput?.(String(chunk));
    };
    child.stdout.on('data', take);
    child.stderr.on('data', take);
    child.on('error', (error) => resolve({ code: 1, output: `${output}${error.message}\n` }));
    child.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}

/** The program of an installed package, run by this Node: no shell, no child of a child. */
export const bin = (path) => [process.execPath, `${root}node_modules/${path}`];

/** Runs a long step behind one line that shows that it is still at work. */
export async function step(title, work) {
  const startedAt = Date.now();
  const seconds = () => `${Math.round((Date.now() - startedAt) / 1000)} s`;
  const live = process.stdout.isTTY && !process.env.CI;
  process.stdout.write(live ? `${title} …` : `${title} …\n`);
  const ticking =
    live && setInterval(() => process.stdout.write(`\r${title} … ${seconds()}`), 1000);
  try {
    return await work();
  } finally {
    clearInterval(ticking);
    process.stdout.write(live ? `\r${title}: ${seconds()}  \n` : `${title}: ${seconds()}\n`);
  }
}
