import { type ComponentType, useEffect, useState } from 'react';

import { LoadingPage } from './LoadingPage';
import { RetryPage } from './RetryPage';

type Code<Props> =
  { phase: 'loading' | 'failed' } | { phase: 'ready'; Loaded: ComponentType<Props> };

/**
 * A component whose code loads when it is first drawn. `Failed` stands in for code that didn't arrive.
 *
 * React's own `lazy` would wait for 300 ms even where the code is there at once, as on the phone.
 */
export function lazyComponent<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  Failed: ComponentType<{ onRetry: () => void }> = RetryPage,
) {
  let latest: Code<Props> = { phase: 'loading' };

  return function LazyComponent(props: Props) {
    const [code, setCode] = useState(latest);

    useEffect(() => {
      if (code.phase !== 'loading') return;
      load().then(
        (Loaded) => {
          latest = { phase: 'ready', Loaded };
          setCode(latest);
        },
        (error) => {
          console.error('[ui.lazyComponent] failed:', error);
          setCode({ phase: 'failed' });
        },
      );
    }, [code]);

    if (code.phase === 'ready') return <code.Loaded {...props} />;
    if (code.phase === 'failed') return <Failed onRetry={() => setCode({ phase: 'loading' })} />;
    return <LoadingPage />;
  };
}
