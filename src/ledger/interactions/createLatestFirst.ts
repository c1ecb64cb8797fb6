/** Runs so many pieces of work at a time. Of those that wait, the last one asked for goes first. */
export function createLatestFirst(atOnce: number) {
  const waiting: (() => void)[] = [];
  let running = 0;
  return async function run(work: () => Promise<void>) {
    if (running === atOnce) await new Promise<void>((begin) => waiting.push(begin));
    else running += 1;
    try {
      await work();
    } finally {
      const beginNext = waiting.pop();
      if (beginNext) beginNext();
      else running -= 1;
    }
  };
}
