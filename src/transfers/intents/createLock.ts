/** Work under the same key, one piece after another. The failure of one never stops the next. */
export function createLock() {
  const last = new Map<string, Promise<unknown>>();

  return function lock<T>(key: string, work: () => Promise<T>): Promise<T> {
    const former = last.get(key) ?? Promise.resolve();
    const start = () => work();
    const turn = former.then(start, start);
    last.set(key, turn);
    const leave = () => void (last.get(key) === turn && last.delete(key));
    turn.then(leave, leave);
    return turn;
  };
}
