import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { bin, expoEnv, giveUp, root, run, step } from './run.mjs';

const sources = ['src', 'packages', 'public', 'index.ts', 'app.config.ts', 'babel.config.js', 'metro.config.js', 'package-lock.json'];

function* filesBelow(path) {
  if (!existsSync(path)) return;
  let entries;
  try {
    entries = readdirSync(path, { withFileTypes: true });
  } catch {
    yield path; // a file
    return;
  }
  for (const entry of entries.sort((a, b) => (a.name < b.name ? -1 : 1))) {
    if (entry.name === 'node_modules' || entry.name === 'dist' || /\.test\.tsx?$/.test(entry.name)) continue;
    if (entry.isDirectory()) yield* filesBelow(join(path, entry.name));
    else yield join(path, entry.name);
  }
}

function fingerprint(env) {
  const hash = createHash('sha256').update(JSON.stringify(env));
  for (const source of sources) {
    for (const file of filesBelow(join(root, source))) hash.update(file).update(readFileSync(file));
  }
  return hash.digest('hex');
}

async function exportApp(platform, folder, env) {
  const { code, output } = await run(
    ...splitCommand([...bin('expo/bin/cli'), 'export', '--platform', platform, '--output-dir', folder]),
    { env: { ...expoEnv, ...env } },
  );
  if (code !== 0 || !existsSync(join(root, folder, 'metadata.json'))) {
    return { failed: true, output };
  }
  return { failed: false, output };
}

const splitCommand = ([command, ...args]) => [command, args];

/** Builds the browser app for the sandbox into dist-web, or keeps the build when nothing changed. */
export async function buildBrowserApp() {
  const env = { TAVRIN_BUILD_ENV: 'staging' };
  const stamp = join(root, 'dist-web', '.built-from');
  const wanted = fingerprint(env);
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;
  const result = await step('Building the browser app', () => exportApp('web', 'dist-web', env));
  if (result.failed) giveUp(`${result.output}\nThe browser app did not build; the reason stands above.`);
  writeFileSync(stamp, wanted);
}

/** Builds the phone's JavaScript (engine bytecode included) into dist-android. */
export async function buildAndroidBundle() {
  const result = await exportApp('android', 'dist-android', { TAVRIN_BUILD_ENV: 'production' });
  return { code: result.failed ? 1 : 0, output: result.output };
}
