import { useLayoutEffect, useState } from 'react';
import { PanResponder } from 'react-native';

const MIN_DISTANCE = 70;

const isSideways = (dx: number, dy: number) => Math.abs(dx) >= 1.6 * Math.abs(dy);

type PageSwipe = {
  /** How far a finger moves before the list under it lets go. */
  claimsAfter: number;
  /** Whether a swipe may start at this height of the screen. */
  startsAt?: (y: number) => boolean;
  onTurn: (step: 1 | -1) => void;
};

/** Turns a page with one finger, ahead of the lists and buttons under it. */
export function usePageSwipe(swipe: PageSwipe) {
  const [{ latest, panHandlers }] = useState(() => createPageSwipe(swipe));
  useLayoutEffect(() => {
    Object.assign(latest, swipe);
  });
  return panHandlers;
}

/** Lives on through everything that changes around a finger on the screen. */
function createPageSwipe(first: PageSwipe) {
  const latest = { ...first };
  const { panHandlers } = PanResponder.create({
    onMoveShouldSetPanResponderCapture: (_, { dx, dy, moveY, numberActiveTouches }) =>
      numberActiveTouches === 1 &&
      Math.abs(dx) > latest.claimsAfter &&
      isSideways(dx, dy) &&
      (latest.startsAt?.(moveY - dy) ?? true),
    onPanResponderRelease: (_, { dx, dy }) => {
      if (Math.abs(dx) >= MIN_DISTANCE && isSideways(dx, dy)) latest.onTurn(dx < 0 ? 1 : -1);
    },
  });
  return { latest, panHandlers };
}
