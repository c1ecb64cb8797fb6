/*
 * Writes a value to the clipboard, keeps the outcome together with the value it belongs to, and
 * tells the listeners. A token in a ref marks the newest attempt, so late results are dropped.
 */
import { useEffect, useRef, useState } from 'react';

import { clipboard } from '@/platform/clipboard';

type Listeners = { onCopySuccess?: () => void; onCopyFailure?: () => void };

/** Copies a value and says how that went, for as long as this value is shown. */
export function useCopy(value: string, { onCopySuccess, onCopyFailure }: Listeners) {
  const [result, setResult] = useState<{ value: string; outcome: 'copied' | 'failed' }>();
  const latestCopy = useRef<object>(undefined);
  // Runs when the value changes or the component unmounts, and disowns a copy still under way.
  useEffect(
    () => () => {
      latestCopy.current = undefined;
    },
    [value],
  );

  async function copy() {
    const thisCopy = (latestCopy.current = {});
    const outcome = await clipboard.copyText(value).then(
      () => 'copied' as const,
      () => 'failed' as const,
    );
    // Of two quick presses, the first finds the second's token here and reports nothing.
    if (thisCopy !== latestCopy.current) return;
    setResult({ value, outcome });
    try {
      (outcome === 'copied' ? onCopySuccess : onCopyFailure)?.();
    } catch (error) {
      console.error('[copy] listener failed:', error);
    }
  }

  // Comparing values hides an old outcome in the very render that brings a new value.
  return { outcome: result?.value === value ? result.outcome : undefined, copy };
}
