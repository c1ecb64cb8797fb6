const LONGEST_MS = 2000;

const waiting = new Set<() => void>();
let questions = 0;
let isThere = false;
let timer: ReturnType<typeof setTimeout> | undefined;

function end() {
  isThere = true;
  clearTimeout(timer);
  for (const goOn of waiting) goOn();
  waiting.clear();
}

/** Counts a question of a page, until the function that it gives is called. */
export function beginQuestion(): () => void {
  questions += 1;
  return () => {
    questions -= 1;
    if (questions === 0 && !isThere) end();
  };
}

/**
 * For requests that nobody waits for. At the start of the app they would stand before those of the first
 * page, since a phone sends only five at a time to a server: they begin once that page has its answers,
 * or after two seconds.
 */
export function afterFirstScreen(): Promise<void> {
  if (isThere) return Promise.resolve();
  timer ??= setTimeout(end, LONGEST_MS);
  return new Promise((goOn) => waiting.add(goOn));
}

/** Starts such work; the function that it gives ends it, also before it has begun. */
export function startAfterFirstScreen(start: () => () => void) {
  let stop = () => {};
  let isWanted = true;
  void afterFirstScreen().then(() => {
    if (isWanted) stop = start();
  });
  return () => {
    isWanted = false;
    stop();
  };
}
