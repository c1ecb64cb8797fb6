import {
  createContext,
  useContext,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';

import { windowRest } from '@/platform/windowRest';
import { createRest } from '@/store/createRest';

const BUTTON_REST_MS = 500;

/** Tells the buttons of a list that its rows have moved. */
export const MovedRowsContext = createContext<((listener: () => void) => () => void) | null>(null);

type Options = {
  /** What a press does. */
  subject: unknown;
  /** Something else keeps the button from being pressed, for example its last press. */
  isInactive: boolean;
};

/** The pause of a button that has just come to lie under the finger, or does something new. */
export function useRest({ subject, isInactive }: Options) {
  const [rest] = useState(() => createRest(BUTTON_REST_MS));
  const isResting = useSyncExternalStore(rest.subscribe, rest.getSnapshot);
  const onMovedRows = useContext(MovedRowsContext);
  const wasPressed = useRef(false);

  useLayoutEffect(() => rest.begin(), [rest, subject]);
  useLayoutEffect(() => windowRest.onBegin(rest.begin), [rest]);
  useLayoutEffect(() => onMovedRows?.(rest.begin), [rest, onMovedRows]);
  useLayoutEffect(() => {
    if (isInactive || !wasPressed.current) return;
    wasPressed.current = false;
    rest.begin(); // the next press would do it a second time
  }, [rest, isInactive]);

  return {
    isResting,
    begin: rest.begin,
    /** Whether a press counts. After it the button rests in any case. */
    takePress() {
      const counts = !rest.getSnapshot();
      rest.begin();
      if (counts) wasPressed.current = true;
      return counts;
    },
  };
}
