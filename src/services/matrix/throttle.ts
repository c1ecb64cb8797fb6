/** Runs at once, then at most once in every so many milliseconds, and once more after the last call. */
export function throttle(run: () => void, everyMs: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isDue = false;

  function call() {
    isDue = timer !== undefined;
    if (isDue) return;
    timer = setTimeout(() => {
      timer = undefined;
      if (isDue) call();
    }, everyMs);
    run();
  }

  function cancel() {
    clearTimeout(timer);
    timer = undefined;
    isDue = false;
  }

  return {
    call,
    cancel,
    /** Runs now what was put off. */
    finish() {
      const wasDue = isDue;
      cancel();
      if (wasDue) run();
    },
  };
}
