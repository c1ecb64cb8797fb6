import { type ComponentType, useEffect, useState } from 'react';

import { LoadingPage } from './LoadingPage';
import { RetryPage } from './RetryPage';

type Code<Props> =
  { phase: 'loading' | 'failed' } | { phase: 'ready'; Screen: ComponentType<Props> };

/**
 * A screen whose code loads when it is first opened:
 *
 *   export default lazyScreen(async () => (await import('@/cards/CardScreen')).CardScreen);
 *
 * React's own `lazy` would wait for 300 ms even where the code is there at once, as on the phone.
 */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  let latest: Code<Props> = { phase: 'loading' };

  return function LazyScreen(props: Props) {
    const [code, setCode] = useState(latest);

    useEffect(() => {
      if (code.phase !== 'loading') return;
      load().then(
        (Screen) => {
          latest = { phase: 'ready', Screen };
          setCode(latest);
        },
        (error) => {
          console.error('[ui.lazyScreen] failed:', error);
          setCode({ phase: 'failed' });
        },
      );
    }, [code]);

    if (code.phase === 'ready') return <code.Screen {...props} />;
    if (code.phase === 'failed') return <RetryPage onRetry={() => setCode({ phase: 'loading' })} />;
    return <LoadingPage />;
  };
}
