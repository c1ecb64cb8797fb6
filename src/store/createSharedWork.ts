/**
 * Work that several places want and that is to be done once: it begins with the first of them and ends
 * with the last. Each call wants it, until the function that it gives is called.
 */
export function createSharedWork(start: () => () => void) {
  let wantedBy = 0;
  let stop: () => void;
  return function want() {
    if (wantedBy === 0) stop = start();
    wantedBy += 1;
    return () => {
      wantedBy -= 1;
      if (wantedBy === 0) stop();
    };
  };
}
