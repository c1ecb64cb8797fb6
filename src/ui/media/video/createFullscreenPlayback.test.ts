/*
 * Tests the playback behind the full screen video, and where its controls are placed, without a
 * phone. `setUp` joins a fake player and a fake foreground to a real orientation queue, then
 * starts the playback. The tests act through its methods or through the fakes, and read the
 * outcome from the player, the snapshot or `phone`.
 */
import type { ScreenOrientation } from '@/platform/screenOrientation';

import { createFullscreenPlayback } from './createFullscreenPlayback';
import { createOrientationQueue } from './createOrientationQueue';
import { createFakeForeground, createFakeVideoPlayer } from './videoPlayer.testing';
import { placeControls } from './placeControls';

function setUp({ isShown = true } = {}) {
  const { player, finish, report } = createFakeVideoPlayer();
  const { foreground, show } = createFakeForeground();
  // Comes before `start`, because a video that starts in the background must stay paused.
  show(isShown);
  // The callbacks below read this at each call, so a test can change it after the set-up.
  const phone = {
    isCurrent: true,
    closed: 0,
    turns: [] as ScreenOrientation[],
    refusesToTurn: false,
  };
  const playback = createFullscreenPlayback({
    player,
    playlistUrl: 'https://host/a.m3u8',
    isCurrentRequest: () => phone.isCurrent,
    closeRequest: () => (phone.closed += 1),
    turnScreen: createOrientationQueue(async (orientation) => {
      // Throws before the turn is noted, so `turns` lists only those that succeeded.
      if (phone.refusesToTurn) throw new Error('refused');
      phone.turns.push(orientation);
    }),
    foreground,
  });
  const stop = playback.start();
  return { playback, player, finish, report, show, phone, stop, shown: playback.getSnapshot };
}

// Must be in place before `setUp` starts a playback, or the countdown for the controls would run
// on real time.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('plays at once, pauses in the background and waits there for a press', () => {
  const { playback, player, show } = setUp();
  expect(player.playing).toBe(true);
  show(false);
  expect(player.playing).toBe(false);
  // This press must neither play in the background nor be made up for when the app returns.
  playback.togglePlay();
  show(true);
  expect(player.playing).toBe(false);
  playback.togglePlay();
  expect(player.playing).toBe(true);
  expect(setUp({ isShown: false }).player.playing).toBe(false);
});

test('the controls hide after three seconds of playing, but not under a finger', () => {
  const { playback, shown } = setUp();
  // One millisecond short of hiding, so the hold has to stop a countdown that is almost over.
  jest.advanceTimersByTime(2999);
  playback.holdBar(true);
  jest.advanceTimersByTime(5000);
  expect(shown().areControlsVisible).toBe(true);
  playback.holdBar(false);
  jest.advanceTimersByTime(3000);
  expect(shown().areControlsVisible).toBe(false);

  playback.toggleControls();
  // Pauses the video: controls shown over a paused one stay.
  playback.togglePlay();
  jest.advanceTimersByTime(5000);
  expect(shown().areControlsVisible).toBe(true);
});

// With the end at 60, a press 0.05 seconds before it starts over from 0, while 0.2 seconds before
// it plays on from there.
test.each([
  ['at the end', 60, 0],
  ['a moment before it', 59.95, 0],
  ['well before it', 59.8, 59.8],
])('play, pressed %s, goes on from the right place', (_, currentTime, expected) => {
  const { playback, player } = setUp();
  player.pause();
  player.currentTime = currentTime;
  playback.togglePlay();
  expect(player).toMatchObject({ currentTime: expected, playing: true });
});

test('the speed goes round', () => {
  const { playback, player } = setUp();
  const speeds = [1, 2, 3].map(() => {
    playback.cycleSpeed();
    return player.playbackRate;
  });
  expect(speeds).toEqual([1.5, 2, 1]);
});

describe('the screen', () => {
  test('turns, and turns back when the video goes', async () => {
    const { playback, phone, stop } = setUp();
    await playback.toggleOrientation();
    stop();
    // `stop` gives no promise to wait for, so the queued turn back is run out here.
    await jest.runAllTimersAsync();
    expect(phone.turns).toEqual(['landscape', 'default']);
  });

  test('stays as it is when the app is left before its turn comes', async () => {
    const { playback, phone, show, shown } = setUp();
    // Not awaited yet: the app has to go to the background while the turn is still waiting.
    const turning = playback.toggleOrientation();
    show(false);
    await turning;
    await jest.runAllTimersAsync();
    expect(phone.turns).not.toContain('landscape');
    expect(shown().isLandscape).toBe(false);
  });

  test('is upright again however quickly somebody turns it back and closes', async () => {
    const { playback, phone, stop } = setUp();
    await playback.toggleOrientation();
    void playback.toggleOrientation();
    stop();
    await jest.runAllTimersAsync();
    // Only the last turn matters; how many came before it is left open.
    expect(phone.turns.at(-1)).toBe('default');
  });

  test('may refuse, which stands there until the next try', async () => {
    const { playback, phone, shown } = setUp();
    phone.refusesToTurn = true;
    await playback.toggleOrientation();
    expect(shown()).toMatchObject({ isLandscape: false, hasRotationFailed: true });
    phone.refusesToTurn = false;
    await playback.toggleOrientation();
    expect(shown()).toMatchObject({ isLandscape: true, hasRotationFailed: false });
  });
});

test('a retry that ends after the video closed plays nothing', async () => {
  const { playback, player, report, stop, shown } = setUp();
  report('error');
  // Paused by hand, so that only the retry could set it playing again.
  player.pause();
  const retrying = playback.retry();
  // The status changes at once, before the retry ends.
  expect(shown().status).toBe('loading');
  stop();
  await retrying;
  expect(player.playing).toBe(false);
});

test('nothing acts once the app moved on', () => {
  const { playback, player, phone } = setUp();
  // Each call below would leave a trace otherwise: a paused player, second 30, or one more in
  // `closed`.
  phone.isCurrent = false;
  playback.togglePlay();
  playback.seek(30);
  playback.close();
  expect(player).toMatchObject({ playing: true, currentTime: 0 });
  expect(phone.closed).toBe(0);
});

test.each([
  ['in the band below a wide picture', { width: 1600, height: 900 }, 230.3],
  ['above the edge when the picture is tall', { width: 900, height: 1600 }, 36],
  ['above the edge while the size is unknown', null, 36],
])('the controls sit %s', (_, pictureSize, expected) => {
  // At 390 wide the 1600 by 900 picture is 219.4 high and leaves 290.3 below it, so 230.3 lies 60
  // beneath its edge. The tall one is 693.3 high and leaves just 53.3, so the controls go 16 above
  // the inset of 20.
  const viewport = { width: 390, height: 800 };
  expect(placeControls({ viewport, pictureSize, bottomInset: 20 })).toBeCloseTo(expected, 1);
});
