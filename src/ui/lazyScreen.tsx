import { type ComponentType, useState } from 'react';

import { BrokenScreen } from './BrokenScreen';
import { ErrorWall } from './ErrorWall';
import { lazyComponent } from './lazyComponent';

/**
 * A screen whose code loads when it is first opened:
 *
 *   export default lazyScreen(async () => (await import('@/cards/CardScreen')).CardScreen);
 *
 * When it can't be drawn, the rest of the app stays, and another try loads its data anew.
 */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const Screen = lazyComponent(load, BrokenScreen);

  return function LazyScreen(props: Props) {
    const [attempt, setAttempt] = useState(0);
    return (
      <ErrorWall
        of={attempt}
        name="Screen"
        fallback={<BrokenScreen onRetry={() => setAttempt(attempt + 1)} />}
      >
        <Screen {...props} />
      </ErrorWall>
    );
  };
}
