/*
 * Checks when the pictures or the video of a list entry open, stay open and close. `setUp` follows
 * a list of one entry and binds taps to it, with a real store for the full screen video, so that
 * the tests can ask both for what is open.
 */
import { createFullscreenVideoStore } from '../video/createFullscreenVideoStore';
import { createMediaPreview, type PreviewInput } from './createMediaPreview';

const video = { status: 'READY', playlistUrl: 'https://host/a.m3u8' };
const post = { key: 'post:1', version: '1', images: ['a', 'b'], video };
const request = { testIDPrefix: 'post', playlistUrl: video.playlistUrl };

function setUp(sources = [post]) {
  const player = createFullscreenVideoStore();
  player.registerFullscreenVideoScope(() => 'here');
  const preview = createMediaPreview(player);
  const input: PreviewInput = { routeKey: 'feed', sources };
  preview.follow(input);
  return { preview, player, input, taps: preview.bind(post.key) };
}

test('opens a picture of an entry, and only one that exists', () => {
  const { preview, taps } = setUp();
  // Neither a fraction nor a negative number is an index of the list, and 2 is one past its end.
  for (const index of [1.5, -1, 2]) taps.openImage(index);
  expect(preview.getSnapshot()).toBeNull();
  taps.openImage(1);
  expect(preview.getSnapshot()).toEqual({ images: ['a', 'b'], index: 1 });
});

// The first row copies the entry and moves it to second place: neither its identity nor its
// position counts, only key and version.
test.each<[string, Partial<PreviewInput>, boolean]>([
  [
    'the same version, with other entries around it',
    { sources: [{ ...post, key: 'post:2' }, { ...post }] },
    true,
  ],
  ['a new version of the entry', { sources: [{ ...post, version: '2' }] }, false],
  ['a list without the entry', { sources: [] }, false],
  ['another view of the route', { routeKey: 'favourites' }, false],
])('%s keeps the pictures or the video open: %p', (_, changes, stays) => {
  for (const open of ['openImage', 'openVideo'] as const) {
    const { preview, player, input, taps } = setUp();
    if (open === 'openImage') taps.openImage(0);
    else taps.openVideo(request);
    preview.follow({ ...input, ...changes });
    // Each pass opens one kind in a fresh set-up, so whichever of the two isn't null is the one
    // that stayed.
    expect((preview.getSnapshot() ?? player.getFullscreenVideoRequest()) !== null).toBe(stays);
  }
});

test('a row that was drawn long ago opens what its entry holds now', () => {
  const { preview, input, taps } = setUp();
  // `taps` was bound before this list came; it holds the key alone and looks the entry up when
  // tapped.
  preview.follow({ ...input, sources: [{ ...post, version: '2', images: ['c'] }] });
  taps.openImage(0);
  expect(preview.getSnapshot()).toEqual({ images: ['c'], index: 0 });
});

test.each([
  ['not ready', { ...video, status: 'PROCESSING' }],
  ['with another address', { ...video, playlistUrl: 'https://host/b.m3u8' }],
])('a video %s does not open', (_, offered) => {
  const { player, taps } = setUp([{ ...post, video: offered }]);
  taps.openVideo(request);
  expect(player.getFullscreenVideoRequest()).toBeNull();
});

test('closing leaves a video alone that was opened elsewhere since', () => {
  const { preview, player, taps } = setUp();
  taps.openVideo(request);
  // Replaces the request that `preview` still holds, so its `close` names an outdated one and must
  // leave the new one open.
  const other = player.openFullscreenVideo(request);
  preview.close();
  expect(player.getFullscreenVideoRequest()).toBe(other);
});
