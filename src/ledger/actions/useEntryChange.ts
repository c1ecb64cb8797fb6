import { useCallback } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import { useRowActions } from '@/loading/useRowActions';
import { getApiErrorStatus, isOutcomeUnknown } from '@/services/api/apiError';
import type { useDialog } from '@/ui/useDialog';

type Options = {
  show: ReturnType<typeof useDialog>['show'];
  /** Reads anew what may have changed without an answer that says so. */
  lookAgain: () => unknown;
};

type Change<T> = {
  /** Names what is changed: nothing else happens to it meanwhile. */
  key: string;
  send: () => Promise<T>;
  onDone: (result: T) => void;
  failedText?: TextKey;
  /** It names the version of a post or trace, and is refused when there is a newer one. */
  isVersioned?: boolean;
};

export type RunChange = ReturnType<typeof useEntryChange>;

/** Changes one thing at the server after a press, and says when that failed. */
export function useEntryChange({ show, lookAgain }: Options) {
  const { t } = useTranslation();
  const { run } = useRowActions();

  return useCallback(
    <T>({ key, send, onDone, failedText = 'chatx.actionFailed', isVersioned }: Change<T>) =>
      run(key, send, onDone, (error) => {
        if (isOutcomeUnknown(error)) lookAgain();
        // Somebody else, or another device, was faster: then trying again is no use.
        const isConflict = isVersioned && getApiErrorStatus(error) === 409;
        show('', t(isConflict ? 'ledger.postChangedRetry' : failedText));
      }),
    [run, show, lookAgain, t],
  );
}
