/*
 * Checks the one-slot store for the fullscreen video: when a video may open, which receipt closes
 * it, and when a request stops being current. Each test builds its own store, so session numbers
 * start at 1 every time.
 */
import { createFullscreenVideoStore } from './createFullscreenVideoStore';

const video = { testIDPrefix: 'post', playlistUrl: 'https://host/a.m3u8' };

function setUp() {
  const store = createFullscreenVideoStore();
  // The scope reads `at.place` on each call, so a test moves the app by assigning to it.
  const at = { place: 'feed' as string | null };
  const unregister = store.registerFullscreenVideoScope(() => at.place);
  return { ...store, at, unregister };
}

test('nothing opens without a player, or where no video may open', () => {
  expect(createFullscreenVideoStore().openFullscreenVideo(video)).toBeNull();
  const { at, openFullscreenVideo, getFullscreenVideoRequest } = setUp();
  at.place = null;
  expect(openFullscreenVideo(video)).toBeNull();
  expect(getFullscreenVideoRequest()).toBeNull();
});

test('a receipt closes its own opening and no later one', () => {
  const { openFullscreenVideo, closeFullscreenVideo, getFullscreenVideoRequest } = setUp();
  const first = openFullscreenVideo(video)!;
  const second = openFullscreenVideo(video)!;
  expect([first.sessionId, second.sessionId]).toEqual([1, 2]);
  // `first` is no longer in the slot, so this changes nothing.
  closeFullscreenVideo(first);
  expect(getFullscreenVideoRequest()).toBe(second);
  closeFullscreenVideo(second);
  expect(getFullscreenVideoRequest()).toBeNull();
  expect(openFullscreenVideo(video)!.sessionId).toBe(3);
  closeFullscreenVideo();
  expect(getFullscreenVideoRequest()).toBeNull();
});

test('a video belongs to the place where it was opened', () => {
  const { at, openFullscreenVideo, isCurrentFullscreenVideoRequest: isCurrent } = setUp();
  const request = openFullscreenVideo(video)!;
  expect(isCurrent(request)).toBe(true);
  // Identity decides: a copy with the same `sessionId` isn't current.
  expect(isCurrent({ ...request })).toBe(false);
  at.place = 'profile';
  expect(isCurrent(request)).toBe(false);
});

test('the player that goes closes its video, unless another one took over', () => {
  const store = setUp();
  // The second scope replaces the first, so the first one's `unregister` finds itself outdated and
  // leaves the video open.
  store.registerFullscreenVideoScope(() => 'feed');
  const request = store.openFullscreenVideo(video);
  store.unregister();
  expect(store.getFullscreenVideoRequest()).toBe(request);

  const other = setUp();
  other.openFullscreenVideo(video);
  other.unregister();
  expect(other.getFullscreenVideoRequest()).toBeNull();
});
