import type { ReactNode } from 'react';

import type { LoadedThing } from '@/loading/useLoaded';

import { LoadingPage } from './LoadingPage';
import { RetryPage } from './RetryPage';

type Props<T extends NonNullable<unknown>> = {
  loaded: LoadedThing<T>;
  /** Replaces the words of the error. */
  failedMessage?: string;
  children: (data: T) => ReactNode;
};

/** The three states of a page that shows one thing: waiting, failed with a retry, there. */
export function LoadedPage<T extends NonNullable<unknown>>({
  loaded,
  failedMessage,
  children,
}: Props<T>) {
  if (loaded.phase === 'loading') return <LoadingPage />;
  if (loaded.phase === 'ready') return children(loaded.data);
  return <RetryPage error={loaded.error} message={failedMessage} onRetry={loaded.refresh} />;
}
