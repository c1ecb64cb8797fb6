/*
 * Runs the post video playback against a fake player and a fake foreground. `setUp` attaches a
 * player that is already ready, so playback starts before a test's own steps; events raised by the
 * fake then go through the listeners that `attach` added.
 */
import { createPostVideoPlayback } from './createPostVideoPlayback';
import { createFakeForeground, createFakeVideoPlayer } from './videoPlayer.testing';

function setUp({ duration = 60, durationSec = 0 } = {}) {
  const fake = createFakeVideoPlayer({ duration });
  const { foreground, show } = createFakeForeground();
  const playback = createPostVideoPlayback({
    foreground,
    durationSec,
    hasFailed: false,
    canPlay: () => true,
  });
  const detach = playback.attach(fake.player);
  return { ...fake, playback, show, detach, shown: playback.getSnapshot };
}

const onBar = { left: 0, width: 100 };

test('plays when ready; leaving the app pauses it until somebody taps', () => {
  const { player, playback, show } = setUp();
  expect(player.playing).toBe(true);
  show(false);
  // Leaving cleared `wantsPlay`, so coming back alone starts nothing.
  show(true);
  expect(player.playing).toBe(false);
  playback.toggle();
  expect(player.playing).toBe(true);
});

test('a player that starts by itself while nobody wants it is paused again', () => {
  const { player, playback, shown } = setUp();
  playback.toggle();
  // The fake reports `playingChange`, and the listener pauses it again within this same call.
  player.play();
  expect(player.playing).toBe(false);
  expect(shown().isPlaying).toBe(false);
});

test('after the end a tap starts from the beginning', () => {
  const { player, playback, finish } = setUp();
  // Leaves the position at 60, so the tap has to seek to 0 before it plays.
  finish();
  expect(player.playing).toBe(false);
  playback.toggle();
  expect(player).toMatchObject({ playing: true, currentTime: 0 });
});

test.each([true, false])('a scrub leaves the video as it found it (playing: %s)', (wasPlaying) => {
  const { player, playback } = setUp();
  if (!wasPlaying) playback.toggle();
  playback.startDrag({ ...onBar, pageX: 10 });
  expect(player.playing).toBe(false);
  playback.moveDrag(30);
  // 50 of 100 on the bar is half of 60 seconds, so 30. The moves before it change only `dragSec`,
  // not the player's position.
  playback.endDrag(50);
  expect(player).toMatchObject({ playing: wasPlaying, currentTime: 30 });
});

test('a scrub that the system or a failure ends seeks nothing', () => {
  const { player, playback, report } = setUp();
  playback.startDrag({ ...onBar, pageX: 50 });
  playback.endDrag();
  expect(player).toMatchObject({ playing: true, currentTime: 0 });

  playback.startDrag({ ...onBar, pageX: 50 });
  // The failure clears `resumes` and disables playback, so lifting the finger neither seeks nor
  // plays.
  report('error');
  playback.endDrag(50);
  expect(player).toMatchObject({ playing: false, currentTime: 0 });
});

// 55 + 10 gives 65, cut to the length of 60; 4 - 10 gives -6, raised to 0.
test.each([
  [55, 10, 60],
  [4, -10, 0],
])('a screen reader skips from %i by %i to %i', (from, by, to) => {
  const { player, playback } = setUp();
  player.currentTime = from;
  playback.skip(by);
  expect(player.currentTime).toBe(to);
});

test('nobody can seek in a video of unknown length', () => {
  const { playback } = setUp({ duration: NaN });
  expect(playback.isSeekable()).toBe(false);
});

test('the owner gets the player back paused, with its own interval', () => {
  const { player, detach } = setUp();
  expect(player.timeUpdateEventInterval).toBe(0.25);
  detach();
  expect(player).toMatchObject({ playing: false, timeUpdateEventInterval: 0 });
});
