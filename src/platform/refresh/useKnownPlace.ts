import { type RefObject, useEffect } from 'react';

/**
 * A list that was still rolling when its page was hidden takes itself for scrolled to the top, and
 * would come back empty: nothing tells it where it stands when the page shows again.
 */
export function useKnownPlace(frame: RefObject<unknown>) {
  useEffect(() => {
    const element = frame.current as HTMLElement;
    const observer = new ResizeObserver(() => {
      if (element.clientHeight > 0) element.lastElementChild?.dispatchEvent(new Event('scroll'));
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, [frame]);
}
