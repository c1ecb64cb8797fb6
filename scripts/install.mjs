/*
 * Runs npm ci only when the lock file differs from the one last installed, by comparing its hash
 * with a marker kept inside node_modules.
 */
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';

import { giveUp, root, run, step } from './run.mjs';

const marker = `${root}node_modules/.installed-from`;

/** Installs the packages of the lock file, unless they are there already. */
export async function installPackages() {
  if (Number(process.versions.node.split('.')[0]) < 20) {
    giveUp(`tavrin needs Node 20 or newer; this is ${process.version}.`);
  }
  const wanted = createHash('sha256')
    .update(readFileSync(`${root}package-lock.json`))
    .digest('hex');
  if (existsSync(marker) && readFileSync(marker, 'utf8') === wanted) return;

  const { code, output } = await step('Installing packages (a minute or two)', () =>
    run('npm', ['ci', '--no-fund', '--no-audit', '--loglevel=error']),
  );
  if (code !== 0)
    giveUp(`${output}\nThe packages could not be installed; npm's reason stands above.`);
  // Written last, and only after success: npm ci clears node_modules and the marker with it, so a
  // failed install is tried again next time.
  writeFileSync(marker, wanted);
}
