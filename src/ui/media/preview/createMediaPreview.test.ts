import { createFullscreenVideoStore } from '../video/createFullscreenVideoStore';
import { createMediaPreview } from './createMediaPreview';
import { type DrawnSources, drawSources, type PreviewInput } from './drawSources';

const environment = { baseUrl: 'https://host/api/v1', revision: 1 };
const owner = { token: 'ada', revision: 5 };
const video = {
  status: 'READY',
  playlistUrl: 'https://host/a.m3u8',
  thumbnailUrl: 'https://host/a.jpg',
  durationSec: 12,
};
const post = { key: 'post:1', version: '1', images: ['a', 'b'], video };
const request = {
  testIDPrefix: 'post',
  playlistUrl: video.playlistUrl,
  thumbnailUrl: video.thumbnailUrl,
  durationSec: video.durationSec,
};

/** A screen that draws its posts, with a session that can move on under it. */
function setUp(firstInput: Partial<PreviewInput> = {}) {
  const session = { revision: 5, pending: false, poisoned: false };
  const answers: ((isCurrent: boolean) => void)[] = [];
  const server = { isCurrent: true };
  const player = createFullscreenVideoStore();
  player.registerFullscreenVideoScope(() => 'here');
  const core = createMediaPreview({
    getSessionSnapshot: () => session,
    isCurrentAccountOwner: () => new Promise((resolve) => answers.push(resolve)),
    isCurrentServerEnvironment: () => server.isCurrent,
    openFullscreenVideo: player.openFullscreenVideo,
    closeFullscreenVideo: player.closeFullscreenVideo,
  });

  let input: PreviewInput = {
    owner,
    environment,
    routeKey: 'feed',
    sources: [post],
    ...firstInput,
  };
  let drawn: DrawnSources | null = null;
  /** As React does: what is drawn is asked for first, and followed afterwards. */
  function draw(changes: Partial<PreviewInput> = {}) {
    input = { ...input, ...changes };
    drawn = drawSources(drawn, input);
    const preview = core.previewIn(drawn);
    core.follow(drawn);
    return preview;
  }
  function bind(key = post.key) {
    const { scope, entries } = drawn!;
    const ticket = { entry: entries.get(key), scope, generation: core.getSnapshot().generation };
    const settle = async (action: Promise<void>, isCurrent = true) => {
      answers.splice(0).forEach((answer) => answer(isCurrent));
      await action;
    };
    return {
      openImage: (index: number, isCurrent?: boolean) =>
        settle(core.openImage(ticket, index), isCurrent),
      openVideo: (wanted = request) => settle(core.openVideo(ticket, wanted)),
      startOpening: () => core.openImage(ticket, 0),
    };
  }
  draw();
  core.focus();
  draw();
  const openVideo = player.getFullscreenVideoRequest;
  return { core, session, server, answers, draw, bind, player, openVideo };
}

test('opens a picture of an entry, and only one that exists', async () => {
  const { bind, draw } = setUp();
  for (const index of [1.5, -1, 2]) {
    await bind().openImage(index);
    expect(draw()).toBeNull();
  }
  await bind().openImage(1);
  expect(draw()).toMatchObject({ images: ['a', 'b'], index: 1 });
});

test.each<[string, Partial<PreviewInput>, boolean]>([
  [
    'the same version, with other entries around it',
    {
      sources: [
        { ...post, images: [] },
        { ...post, key: 'post:2' },
      ],
    },
    true,
  ],
  ['a new version of the entry', { sources: [{ ...post, version: '2' }] }, false],
  ['a list without the entry', { sources: [] }, false],
  ['another view of the route', { routeKey: 'favourites' }, false],
  ['another account', { owner: { token: 'ben', revision: 5 } }, false],
])('%s keeps the pictures and the video open: %p', async (_, changes, stays) => {
  const { bind, draw, openVideo } = setUp();
  await bind().openVideo();
  await bind().openImage(0);
  expect(draw(changes) !== null).toBe(stays);
  expect(openVideo() !== null).toBe(stays);
  expect(draw(changes) !== null).toBe(stays);
});

test.each<[string, (screen: ReturnType<typeof setUp>) => void]>([
  ['a change of the session', ({ session, core }) => [(session.pending = true), core.invalidate()]],
  ['a change of the server', ({ server, core }) => [(server.isCurrent = false), core.invalidate()]],
  ['leaving the screen', ({ core }) => core.blur()],
])('%s closes what is open and refuses a tap that still waits', async (_, happen) => {
  const screen = setUp();
  const { bind, draw, openVideo, answers } = screen;
  await bind().openVideo();
  await bind().openImage(0);
  const waiting = bind().startOpening();
  happen(screen);
  expect(openVideo()).toBeNull();
  answers.forEach((answer) => answer(true));
  await waiting;
  expect(draw()).toBeNull();
});

test('a tap bound before the screen was left counts again only after a redraw', async () => {
  const { core, bind, draw } = setUp();
  const old = bind();
  core.blur();
  core.focus();
  await old.openImage(0);
  expect(draw()).toBeNull();
  await bind().openImage(0);
  expect(draw()).not.toBeNull();
});

test('an account whose stored session is gone opens nothing, nor does a screen without one', async () => {
  const signedOut = setUp();
  await signedOut.bind().openImage(0, false);
  expect(signedOut.draw()).toBeNull();
  const nobody = setUp({ owner: null });
  await nobody.bind().openImage(0);
  expect(nobody.draw()).toBeNull();
});

test.each([
  ['not ready', { status: 'PROCESSING' }, {}],
  ['without an address', { playlistUrl: ' ' }, { playlistUrl: ' ' }],
  ['of another length than the entry’s', {}, { durationSec: 13 }],
])('a video %s does not open', async (_, source, wanted) => {
  const { bind, openVideo } = setUp({ sources: [{ ...post, video: { ...video, ...source } }] });
  await bind().openVideo({ ...request, ...wanted });
  expect(openVideo()).toBeNull();
});

test('a video that opens just as things move on is closed at once; another’s stays', async () => {
  const { core, bind, player, openVideo } = setUp();
  const stop = player.subscribe(() => core.invalidate());
  await bind().openVideo();
  stop();
  expect(openVideo()).toBeNull();

  await bind().openVideo();
  const other = player.openFullscreenVideo(request);
  core.invalidate();
  expect(openVideo()).toBe(other);
});

test('a close from an earlier drawing leaves a newer preview open', async () => {
  const { core, bind, draw } = setUp();
  await bind().openImage(0);
  const earlier = core.getSnapshot().preview;
  await bind().openImage(1);
  core.close(earlier);
  expect(draw()).toMatchObject({ index: 1 });
  core.close(core.getSnapshot().preview);
  expect(draw()).toBeNull();
});
