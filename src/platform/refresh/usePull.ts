import { type RefObject, useEffect, useEffectEvent, useState } from 'react';

const PULL_PX = 120;
/** Wheels never say that they were let go: a pause ends the pull. */
const WHEEL_PAUSE_MS = 250;

/**
 * How far the list inside `frame` is pulled down beyond its top, from 0 to 1. A finger refreshes when
 * it lets go at 1, a wheel as soon as it gets there.
 */
export function usePull(frame: RefObject<unknown>, onRefresh: (() => void) | undefined) {
  const [pull, setPull] = useState(0);
  const refresh = useEffectEvent(() => onRefresh?.());
  const canRefresh = onRefresh !== undefined;

  useEffect(() => {
    const element = frame.current as HTMLElement;
    if (!canRefresh) return;
    const isAtTop = () => (element.lastElementChild?.scrollTop ?? 0) <= 0;

    let startY: number | undefined;
    let pulled = 0;
    let wheelPause: ReturnType<typeof setTimeout> | undefined;
    let isWheelPulling = false;

    const pullTo = (distancePx: number) => {
      pulled = Math.min(Math.max(distancePx / PULL_PX, 0), 1);
      setPull(pulled);
    };
    const onTouchStart = ({ touches }: TouchEvent) => {
      startY = touches.length === 1 && isAtTop() ? touches[0]?.clientY : undefined;
    };
    const onTouchMove = ({ touches }: TouchEvent) => {
      if (startY !== undefined && touches[0]) pullTo(isAtTop() ? touches[0].clientY - startY : 0);
    };
    const letGo = () => {
      startY = undefined;
      pullTo(0);
    };
    const onTouchEnd = () => {
      if (pulled === 1) refresh();
      letGo();
    };
    const onWheel = ({ deltaY }: WheelEvent) => {
      // A list that is still rolling when it reaches its top isn't being pulled.
      if (wheelPause === undefined) isWheelPulling = isAtTop();
      clearTimeout(wheelPause);
      wheelPause = setTimeout(() => {
        wheelPause = undefined;
        pullTo(0);
      }, WHEEL_PAUSE_MS);
      if (!isWheelPulling) return;
      pullTo(pulled * PULL_PX - deltaY / 3);
      if (pulled < 1) return;
      isWheelPulling = false;
      refresh();
    };

    const listening = new AbortController();
    const options = { signal: listening.signal, passive: true };
    element.addEventListener('touchstart', onTouchStart, options);
    element.addEventListener('touchmove', onTouchMove, options);
    element.addEventListener('touchend', onTouchEnd, options);
    element.addEventListener('touchcancel', letGo, options);
    element.addEventListener('wheel', onWheel, options);
    return () => {
      listening.abort();
      clearTimeout(wheelPause);
      setPull(0);
    };
  }, [frame, canRefresh]);

  return pull;
}
