/** Runs a task again and again, each time `everyMs` after it has ended. Gives the function that stops it. */
export function repeat(task: () => Promise<unknown>, everyMs: number) {
  let isStopped = false;
  let timer: ReturnType<typeof setTimeout>;
  function wait() {
    timer = setTimeout(async () => {
      await task();
      if (!isStopped) wait();
    }, everyMs);
  }
  wait();
  return () => {
    isStopped = true;
    clearTimeout(timer);
  };
}
