/*
 * Runs the hidden-entries store against storage kept in memory, comparing what is shown with what
 * is saved when reading and hiding overlap, fail or exceed the limit.
 */
import { createHiddenEntries } from './createHiddenEntries';

/**
 * `isBroken` fails `load` alone. `persist` would still work, so an unchanged `saved` proves that
 * the write stopped before it.
 */
function setUp(stored: string[], isBroken = false) {
  let saved = new Set(stored);
  const entries = createHiddenEntries({
    async load() {
      if (isBroken) throw new Error('No storage');
      return saved;
    },
    async persist(hidden) {
      saved = new Set(hidden);
    },
  });
  return { entries, saved: () => [...saved], shown: () => [...entries.getSnapshot()] };
}

// `hide` outdates the read that is still waiting, so the write does the merging.
test('hiding before the stored set was read keeps what is stored', async () => {
  const { entries, saved, shown } = setUp(['post:1', 'post:2']);
  const reading = entries.read();
  const hiding = entries.hide(['post:3']);
  expect(shown()).toEqual(['post:3']);
  await Promise.all([reading, hiding]);
  expect(saved()).toEqual(['post:1', 'post:2', 'post:3']);
  expect(shown()).toEqual(saved());
});

test('nothing is written over a set that can’t be read', async () => {
  const { entries, saved, shown } = setUp(['post:1'], true);
  await entries.hide(['post:3']);
  expect(saved()).toEqual(['post:1']);
  expect(shown()).toEqual(['post:3']);
});

test('what the store has dropped for being old doesn’t come back as the latest', async () => {
  const saved: string[][] = [['post:1', 'post:2']];
  const entries = createHiddenEntries({
    load: async () => new Set(saved.at(-1)),
    persist: async (hidden) => void saved.push([...hidden].slice(-2)),
  });
  // The first hide stores 2 and 3 while 1 to 4 end up shown. Were the stored keys simply put
  // first, the order would be 2, 3, 1, 4 and `post:1` would be saved again.
  await entries.read();
  await entries.hide(['post:3']);
  await entries.hide(['post:4']);
  expect(saved.at(-1)).toEqual(['post:3', 'post:4']);
});
