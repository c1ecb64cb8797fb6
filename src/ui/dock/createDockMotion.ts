import { DOCK_CONFIG } from './dockConfig';

export type ScrollDirection = 'forward' | 'backward' | 'idle';

const REAL_MOVEMENT = 4;

/** Turns scroll offsets into directions; a trembling finger is no movement. */
export function createScrollReader() {
  let reference = 0;
  let isReading = false;
  return {
    /** Starts anew at the top of a screen that was opened. */
    start() {
      isReading = true;
      reference = 0;
    },
    /** A hidden screen may still roll out. */
    stop() {
      isReading = false;
    },
    isReading: () => isReading,
    read(scrollOffset: number): ScrollDirection {
      const offset = Math.max(0, scrollOffset);
      const delta = offset - reference;
      if (Math.abs(delta) >= REAL_MOVEMENT) reference = offset;
      if (offset === 0 || delta <= -REAL_MOVEMENT) return 'backward';
      return delta >= REAL_MOVEMENT ? 'forward' : 'idle';
    },
  };
}

type Dependencies = {
  moveTo: (target: 'compact' | 'expanded') => void;
  jumpToExpanded: () => void;
};

/** Makes the dock small while a list scrolls forward, and brings it back. */
export function createDockMotion({ moveTo, jumpToExpanded }: Dependencies) {
  let target: 'compact' | 'expanded' = 'expanded';
  let isStatic = true;
  let idle: ReturnType<typeof setTimeout> | undefined;

  function setTarget(next: typeof target) {
    if (next === target) return;
    target = next;
    if (isStatic) jumpToExpanded();
    else moveTo(next);
  }

  function expand() {
    clearTimeout(idle);
    setTarget('expanded');
  }

  function settle() {
    clearTimeout(idle);
    if (!isStatic && target === 'compact') idle = setTimeout(expand, DOCK_CONFIG.idleMs);
  }

  function scroll(direction: ScrollDirection) {
    if (isStatic || direction === 'backward') {
      expand();
      return;
    }
    if (direction === 'forward') setTarget('compact');
    settle();
  }

  return {
    expand,
    settle,
    scroll,
    /** Nothing moves while motion is reduced or the screen is read aloud. */
    setStatic(isOn: boolean) {
      isStatic = isOn;
      expand();
    },
    stop: () => clearTimeout(idle),
  };
}
