import { type ComponentType, lazy, Suspense } from 'react';

import { LoadingPage } from './LoadingPage';

/**
 * A screen whose code loads when it is first opened:
 *
 *   export default lazyScreen(async () => (await import('@/cards/CardScreen')).CardScreen);
 */
export function lazyScreen(load: () => Promise<ComponentType>) {
  const Screen = lazy(async () => ({ default: await load() }));
  return function LazyScreen() {
    return (
      <Suspense fallback={<LoadingPage />}>
        <Screen />
      </Suspense>
    );
  };
}
