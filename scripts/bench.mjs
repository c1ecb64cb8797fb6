// npm run bench: sizes and ratios. Compare runs on one machine only; medians still move a little.
import { buildAndroidBundle, buildBrowserApp, exportApp } from './build.mjs';
import { chromiumPath } from './chromium.mjs';
import { installPackages } from './install.mjs';
import { bin, giveUp, root, run, step } from './run.mjs';

await installPackages();
/**
 * Looked up before the builds, so that a missing browser ends the run before the long work starts.
 */
const CHROMIUM = await chromiumPath();
await buildBrowserApp();
const builds = {
  'Building the Android bundle': buildAndroidBundle,
  'Building the empty app': () =>
    exportApp('web', `${root}dist-empty`, { cwd: `${root}bench/emptyApp` }),
  'Building the pages with long lists': () =>
    exportApp('web', `${root}dist-rows`, { env: { TAVRIN_ROUTES: 'bench/pages' } }),
};
// One build after the other, stopping at the first that fails. Unlike dist-web, which is kept
// while its sources are unchanged, these three are exported anew on each run.
for (const [title, build] of Object.entries(builds)) {
  const { code, output } = await step(title, build);
  if (code !== 0) giveUp(output);
}

const [node, tsx] = bin('tsx/dist/cli.mjs');
/**
 * Passed on by position, so the order must match what bench/main.ts expects.
 */
const folders = ['dist-web', 'dist-empty', 'dist-android', 'dist-rows'].map(
  (folder) => root + folder,
);
const { code } = await run(node, [tsx, 'bench/main.ts', ...folders], {
  env: { CHROMIUM },
  show: true,
});
process.exit(code);
