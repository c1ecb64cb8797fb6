import type { LockScreen, ScreenOrientation } from '@/platform/screenOrientation';

/** Turns the screen in the order of the wishes, since the phone takes its time over each. */
export function createOrientationQueue(lockScreen: LockScreen) {
  let previous: Promise<void> = Promise.resolve();

  /** `isStillWanted` is asked when the turn comes. Fails when the phone refuses to turn. */
  return function turnScreen(orientation: ScreenOrientation, isStillWanted = () => true) {
    const turn = previous.then(() => (isStillWanted() ? lockScreen(orientation) : undefined));
    previous = turn.catch(() => {}); // the caller hears of it; the next in the queue doesn't care
    return turn;
  };
}

export type TurnScreen = ReturnType<typeof createOrientationQueue>;
