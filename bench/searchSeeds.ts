/*
 * Runs a race finder over a range of seeds and exits with 1 if it finds a race, otherwise 0. Small
 * ranges are searched in this process; larger ones are split among forks of the same script, which
 * get their part through `--seed` and `--count` and send their answer back as a message.
 */
import { fork } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { parseArgs } from 'node:util';

const { values: options } = parseArgs({
  options: {
    count: { type: 'string', default: '100000' },
    seed: { type: 'string', default: '1' },
  },
});
const count = Number(options.count);
const firstSeed = Number(options.seed);

/** One seed alone is repeated to see what happened. */
export const isTold = count === 1;

type FindRace = (seed: number) => Promise<string | undefined>;

/**
 * Awaiting settled promises never leaves the microtask queue; `setImmediate` lets the event loop
 * turn.
 */
const nextTask = () => new Promise((resolve) => setImmediate(resolve));

/** The first race among these seeds, in words. */
async function search(findRace: FindRace, from: number, to: number): Promise<string | undefined> {
  for (let seed = from; seed < to; seed += 1) {
    const race = await findRace(seed);
    if (race) return `Seed ${seed}: ${race}.\nRepeat it with --count 1 --seed ${seed}`;
    if (seed % 1000 === 0) await nextTask();
  }
}

/** Shares the seeds among processes; the first race found ends them all. */
function searchTogether(helpers: number): Promise<string | undefined> {
  const share = Math.ceil(count / helpers);
  const children = Array.from({ length: helpers }, (_, index) => {
    const from = firstSeed + index * share;
    // The last part may be shorter: 4001 seeds among 4 helpers give 1001, 1001, 1001 and 998.
    const own = Math.min(share, firstSeed + count - from);
    return fork(process.argv[1]!, ['--seed', `${from}`, '--count', `${own}`]);
  });
  return new Promise((resolve) => {
    let searching = children.length;
    for (const child of children) {
      // Stands until a message replaces it, so a helper that crashes counts as a finding, not as
      // "no race".
      let answer: string | undefined = 'A search ended without an answer';
      child.on('message', (race) => (answer = (race as string) || undefined));
      child.on('exit', () => {
        searching -= 1;
        // A helper without a race settles nothing while others still search.
        if (answer === undefined && searching > 0) return;
        children.forEach((other) => other.kill());
        resolve(answer);
      });
    }
  });
}

/** Tries `--count` seeds from `--seed` on, and ends the process with the answer. */
export async function searchSeeds(findRace: FindRace) {
  // `process.send` exists only in a process forked with a message channel.
  const isHelper = process.send !== undefined;
  const helpers = Math.min(4, availableParallelism());
  const startedAt = performance.now();
  const race =
    isHelper || count < 4000
      ? await search(findRace, firstSeed, firstSeed + count)
      : await searchTogether(helpers);
  // An empty text means no race. Exiting in the callback keeps the message from being lost.
  if (isHelper) return process.send!(race ?? '', () => process.exit());

  const seconds = ((performance.now() - startedAt) / 1000).toFixed(1);
  console.log(race ?? `${count} interleavings from seed ${firstSeed}: no race (${seconds} s)`);
  process.exit(race ? 1 : 0);
}
