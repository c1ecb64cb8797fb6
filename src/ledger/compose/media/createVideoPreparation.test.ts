/*
 * Drives `createVideoPreparation` with a compressor that finishes, fails or reports progress only
 * when a test says so. Each `setUp` has its own memory of kept and running work, so tests don't
 * affect each other. The number of entries in `compressions` shows whether work was shared,
 * repeated or never begun.
 */
import { createVideoPreparation } from './createVideoPreparation';

type Compression = {
  source: string;
  progress: (fraction: number) => void;
  finish: (uri: string) => void;
  fail: () => void;
};

/** A compressor whose work the test ends by hand. */
function setUp() {
  const compressions: Compression[] = [];
  const cleared = new Set<string>();
  const preparation = createVideoPreparation({
    compressor: {
      // All this runs within the call of `prepareVideo`, so a test can reach its compression
      // without waiting first. Handing `fail` to `onStart` makes a cancel reject the compression,
      // as a stopped one would.
      compress: (source, { onProgress, onStart }) =>
        new Promise((finish, reject) => {
          const fail = () => reject(new Error('no'));
          compressions.push({ source, progress: onProgress, finish, fail });
          onStart(fail);
        }),
      takeStill: async (uri) => `${uri}.jpg`,
    },
    hasFile: (uri) => !cleared.has(uri),
  });
  return { ...preparation, compressions, cleared };
}

/**
 * A timer fires after the promise callbacks that are already queued, and those that they queue in
 * turn.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const small = { videoUri: 'small', thumbUri: 'small.jpg', compressed: true };

test('a video is compressed once, whoever asks for it', async () => {
  const { prepareVideo, compressions } = setUp();
  const percents: number[][] = [[], [], []];
  const first = prepareVideo('a', (percent) => percents[0]!.push(percent));
  const second = prepareVideo('a', (percent) => percents[1]!.push(percent));
  compressions[0]!.progress(0.25);
  compressions[0]!.finish('small');
  expect(await Promise.all([first, second])).toEqual([small, small]);
  expect(await prepareVideo('a', (percent) => percents[2]!.push(percent))).toEqual(small);
  // A quarter of the 50 percent is 12.5, rounded to 13. Only the caller who began the work sees
  // it; the one who joined and the one served from the kept result get just the 50.
  expect(percents).toEqual([[13, 50], [50], [50]]);
  expect(compressions).toHaveLength(1);
});

// Only compressed results are kept, so the second round finds nothing and compresses again.
test('a video that can’t be compressed goes as it is, and is tried again the next time', async () => {
  const { prepareVideo, compressions } = setUp();
  for (const round of [0, 1]) {
    const preparing = prepareVideo('a');
    compressions[round]!.fail();
    expect(await preparing).toEqual({ videoUri: 'a', thumbUri: 'a.jpg', compressed: false });
  }
});

test('a file that the system has cleared away is made again', async () => {
  const { prepareVideo, compressions, cleared } = setUp();
  // What is cleared in one round is missed in the next: the first compresses because nothing is
  // kept yet, the second for the lost video, the third for the lost still.
  for (const gone of ['small', 'small.jpg', '']) {
    const preparing = prepareVideo('a');
    compressions.at(-1)!.finish('small');
    await preparing;
    cleared.clear();
    cleared.add(gone);
  }
  expect(compressions).toHaveLength(3);
});

test('a cancelled preparation ends, and the next one waits for that and starts afresh', async () => {
  const { prepareVideo, cancelVideoPreparation, compressions } = setUp();
  const first = prepareVideo('a');
  cancelVideoPreparation();
  const second = prepareVideo('a');
  expect(compressions).toHaveLength(1);
  await expect(first).rejects.toThrow('upload aborted');
  // The second call has to notice the end of the first before it starts its own compression;
  // without this pause `compressions[1]` might not exist yet.
  await settle();
  compressions[1]!.finish('small');
  expect(await second).toEqual(small);
});

test('whoever waits for a cancelled preparation gives up at the next cancel', async () => {
  const { prepareVideo, cancelVideoPreparation, compressions } = setUp();
  const first = prepareVideo('a');
  cancelVideoPreparation();
  const second = prepareVideo('a');
  // The second call has no job of its own to cancel yet. It notices by the count of cancels, which
  // has changed while it waited.
  cancelVideoPreparation();
  await expect(first).rejects.toThrow('upload aborted');
  await expect(second).rejects.toThrow('upload aborted');
  expect(compressions).toHaveLength(1);
});
