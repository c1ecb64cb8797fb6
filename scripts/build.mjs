import { createHash } from 'node:crypto';
import {
  cpSync,
  existsSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { bin, expoEnv, giveUp, root, run, sandboxBuild, step } from './run.mjs';

const sources = [
  'src',
  'packages',
  'assets',
  'public',
  'index.ts',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'package-lock.json',
];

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
    if (
      entry.name === 'node_modules' ||
      entry.name === 'dist' ||
      /\.(test|testing)\.tsx?$/.test(entry.name)
    )
      continue;
    if (entry.isDirectory()) yield* filesBelow(join(path, entry.name));
    else yield join(path, entry.name);
  }
}

function fingerprint(env) {
  const hash = createHash('sha256').update(JSON.stringify(env));
  for (const source of [...sources, ...(env.TAVRIN_ROUTES ? [env.TAVRIN_ROUTES] : [])]) {
    for (const file of filesBelow(join(root, source))) hash.update(file).update(readFileSync(file));
  }
  return hash.digest('hex');
}

/** Puts a whole new build into the folder, or leaves it alone: somebody may be using the last one. */
export async function exportApp(platform, folder, { env = {}, cwd = root } = {}) {
  const [node, expo] = bin('expo/bin/cli');
  const fresh = mkdtempSync(join(tmpdir(), 'tavrin-build-'));
  const { code, output } = await run(
    node,
    [expo, 'export', '--platform', platform, '--output-dir', fresh],
    { cwd, env: { ...expoEnv, ...env } },
  );
  // The command has been seen to end well without having written anything.
  const isBuilt = code === 0 && existsSync(join(fresh, 'metadata.json'));
  if (isBuilt) {
    rmSync(folder, { recursive: true, force: true });
    cpSync(fresh, folder, { recursive: true });
  }
  rmSync(fresh, { recursive: true });
  return { code: isBuilt ? 0 : 1, output };
}

/** Keeps the build that is there when nothing it is made of has changed. */
async function exportForSandbox(folder, settings) {
  const env = { ...sandboxBuild, ...settings };
  const stamp = join(folder, '.built-from');
  const wanted = fingerprint(env);
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return { code: 0, output: '' };
  const result = await exportApp('web', folder, { env });
  if (result.code === 0) writeFileSync(stamp, wanted);
  return result;
}

/** The browser app for the sandbox, in dist-web. */
export const exportBrowserApp = () => exportForSandbox(join(root, 'dist-web'));

/** The same app with the pages of e2e/pages as further routes, in dist-pages/app. */
export async function exportTestPages() {
  const routes = 'dist-pages/routes';
  rmSync(join(root, routes), { recursive: true, force: true });
  for (const folder of ['src/app', 'e2e/pages']) {
    cpSync(join(root, folder), join(root, routes), { recursive: true });
  }
  return exportForSandbox(join(root, 'dist-pages/app'), { TAVRIN_ROUTES: routes });
}

/** The browser app, for scripts that can do nothing without it. */
export async function buildBrowserApp() {
  const { code, output } = await step('Preparing the browser app', exportBrowserApp);
  if (code !== 0) giveUp(`${output}\nThe browser app did not build; the reason stands above.`);
}

/** Builds the phone's JavaScript, down to the bytecode of its engine, into dist-android. */
export const buildAndroidBundle = () =>
  exportApp('android', join(root, 'dist-android'), { env: { TAVRIN_BUILD_ENV: 'production' } });
