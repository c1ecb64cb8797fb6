import type { View } from 'react-native';

import type { Rail } from './createLetterDrag';

/** Answers with nothing when the view isn't on the screen. */
export function measureRail(view: View | null, done: (rail?: Rail) => void) {
  if (!view) return done();
  view.measure((_x, _y, _width, height, _pageX, pageY) =>
    done(Number.isFinite(pageY) ? { top: pageY, height } : undefined),
  );
}
