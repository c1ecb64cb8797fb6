import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

import { giveUp, run, step } from './run.mjs';

// The first one has no windows, which saves the tests a quarter of their work.
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
];

// A Mac keeps its programs outside the PATH.
const macPrograms = ['Google Chrome', 'Chromium'].map(
  (name) => `/Applications/${name}.app/Contents/MacOS/${name}`,
);

function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of names) if (existsSync(join(folder, name))) return join(folder, name);
  }
  return macPrograms.find((program) => existsSync(program));
}

/** The browser for the tests; on a Debian machine that lets us, it is installed when missing. */
export async function chromiumPath() {
  const found = findChromium();
  if (found) return found;
  const isRoot = process.getuid?.() === 0;
  if (isRoot && existsSync('/usr/bin/apt-get')) {
    const env = { DEBIAN_FRONTEND: 'noninteractive' };
    const packages = ['chromium-headless-shell', 'fonts-wqy-microhei'];
    const { output } = await step('Installing Chromium from Debian’s packages', async () => {
      await run('apt-get', ['update'], { env });
      return run('apt-get', ['install', '-y', ...packages], { env });
    });
    const installed = findChromium();
    if (installed) return installed;
    console.error(output);
  }
  return giveUp(
    'The browser tests need Chromium. Install it (Debian: sudo apt-get install chromium-headless-shell fonts-wqy-microhei), or name another one in the setting CHROMIUM.',
  );
}
