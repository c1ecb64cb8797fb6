import { type PropsWithChildren, useRef, useState } from 'react';

import { useTranslation } from '@/i18n';
import { ErrorWall } from '@/ui/ErrorWall';
import { RetryPage } from '@/ui/RetryPage';

/** Drawn anew, they all close first, and more of them may fail. What fails each time mustn't go on for ever. */
const MAX_FAILURES = 5;
const CALM_MS = 1000;

/**
 * What a page throws while it closes, or while its account leaves, no longer meets the page's own wall. As
 * the page is gone, the others are drawn anew at once.
 */
export function ClosingWall({ children }: PropsWithChildren) {
  const { t } = useTranslation();
  const [attempt, setAttempt] = useState(0);
  const failures = useRef({ count: 0, lastAt: 0 });
  const retry = () => setAttempt((former) => former + 1);

  function heal() {
    const { count, lastAt } = failures.current;
    const now = performance.now();
    failures.current = { count: now - lastAt > CALM_MS ? 1 : count + 1, lastAt: now };
    if (failures.current.count < MAX_FAILURES) retry();
  }
  return (
    <ErrorWall
      of={attempt}
      name="ClosingPage"
      onCatch={heal}
      fallback={<RetryPage message={t('ledger.cardLoadFailed')} onRetry={retry} />}
    >
      {children}
    </ErrorWall>
  );
}
