// npm test: everything that must hold before a change lands. Stops at the first group that fails.
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { buildAndroidBundle, exportBrowserApp, exportTestPages } from './build.mjs';
import { chromiumPath } from './chromium.mjs';
import { installPackages } from './install.mjs';
import { bin, expoEnv, giveUp, run } from './run.mjs';

/**
 * Holds the JSON reports of Jest and Playwright for this run only.
 */
const reports = mkdtempSync(join(tmpdir(), 'tavrin-test-'));
// An exit handler can't wait for anything asynchronous, hence the synchronous removal; it runs
// after a failure too.
process.on('exit', () => rmSync(reports, { recursive: true }));
const total = { passed: 0, failed: 0 };

const node = (path, args, env) => {
  const [command, script] = bin(path);
  return run(command, [script, ...args], { env });
};

/** A stage that printed no result of its own has not run, whatever its exit code says. */
function count(stage, { passed, failed }) {
  // Adds to the run's totals as well as judging the stage: 0 passed and 0 failed gives "Jest ran
  // no test.", while 0 passed and 3 failed gives no problem here.
  total.passed += passed;
  total.failed += failed;
  return passed + failed > 0 ? undefined : `${stage} ran no test.`;
}

/** One after another, up to the first that fails. */
async function inTurn(steps) {
  // With the codes 0, 2, 0 the third step never starts, and the second one's output is what gets
  // printed.
  for (const step of steps) {
    const result = await step();
    if (result.code !== 0) return result;
  }
  return { code: 0, output: '' };
}

/**
 * The route types have to be written before the first tsc run, which checks the code against them.
 */
const types = () =>
  inTurn([
    () => node('expo/bin/cli', ['customize', 'tsconfig.json'], expoEnv), // writes the route types
    () => node('typescript/bin/tsc', ['--noEmit']),
    () => node('typescript/bin/tsc', ['--noEmit', '--project', 'packages/shared-domain']),
  ]);
const apps = () => inTurn([buildAndroidBundle, exportBrowserApp, exportTestPages]);

const lint = () =>
  node('eslint/bin/eslint.js', ['.', '--max-warnings', '0', '--concurrency', 'auto']);
const formatting = () => node('prettier/bin/prettier.cjs', ['--check', '.', '--log-level', 'warn']);

async function unitTests() {
  // The counts come from a report file because the printed output mixes stdout and stderr.
  const file = join(reports, 'jest.json');
  const result = await node('jest/bin/jest.js', ['--json', `--outputFile=${file}`]);
  // A failed run returns before the report is read, as a crash may have left none; its counts then
  // stay out of the totals.
  if (result.code !== 0) return result;
  const report = JSON.parse(readFileSync(file, 'utf8'));
  const tests = { passed: report.numPassedTests, failed: report.numFailedTests };
  return { ...result, problem: count('Jest', tests) };
}

/**
 * Suites nest to any depth, so this calls itself on the inner ones and flattens everything into
 * one list of file:line entries.
 */
const flakyTests = (suites) =>
  suites.flatMap(({ specs = [], suites: inner = [] }) => [
    ...specs
      .filter(({ tests }) => tests.some(({ status }) => status === 'flaky'))
      .map(({ file, line }) => `${file}:${line}`),
    ...flakyTests(inner),
  ]);

/**
 * Reads chromium, which is assigned further down; this works because the stage is called only
 * after that await is over.
 */
async function browserTests() {
  const file = join(reports, 'playwright.json');
  const result = await node('@playwright/test/cli.js', ['test', '--reporter=line,json'], {
    CHROMIUM: chromium,
    PLAYWRIGHT_JSON_OUTPUT_NAME: file,
  });
  if (result.code !== 0) return result;
  const { stats, suites } = JSON.parse(readFileSync(file, 'utf8'));
  if (stats.flaky > 0)
    console.log(`Passed at the second try only: ${flakyTests(suites).join(', ')}`);
  // A flaky test passed in the end, so 40 expected and 2 flaky count as 42 passed.
  const tests = { passed: stats.expected + stats.flaky, failed: stats.unexpected };
  return { ...result, problem: count('The browser tests', tests) };
}

/** Stages of one group run side by side; the first failure of a group ends the run after it. */
async function group(stages) {
  console.log(`${Object.keys(stages).join(', ')} …`);
  // A failing command resolves with its code instead of rejecting, so the other stages still
  // finish and report before the group gives up.
  const results = await Promise.all(
    Object.entries(stages).map(async ([title, stage]) => {
      const startedAt = Date.now();
      const { code, output, problem } = await stage();
      // Exit code 0 isn't enough: a stage with a problem text fails as well.
      const failed = code !== 0 || problem !== undefined;
      const seconds = Math.round((Date.now() - startedAt) / 1000);
      if (failed) console.log(`\n${output.trim()}\n`);
      console.log(`${failed ? '✗' : '✓'} ${title} (${seconds} s)${problem ? `: ${problem}` : ''}`);
      return failed ? title : undefined;
    }),
  );
  const failures = results.filter(Boolean);
  if (failures.length > 0) giveUp(`Failed: ${failures.join(', ')}.`);
}

await installPackages();
const chromium = await chromiumPath();

// When this group fails, giveUp throws through the await, and the browser tests below never start.
await group({
  Types: types,
  Lint: lint,
  Formatting: formatting,
  'Unit tests': unitTests,
  'Android and browser apps': apps,
});
await group({ 'Browser tests': browserTests });

console.log(`\n${total.passed} passed, ${total.failed} failed`);
