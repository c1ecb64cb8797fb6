import { useCallback, useRef } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import { getApiErrorStatus, isOutcomeUnknown } from '@/services/api/apiError';
import type { useDialog } from '@/ui/useDialog';

import type { BeginStay } from './useStay';

type Options = {
  beginStay: BeginStay;
  show: ReturnType<typeof useDialog>['show'];
  /** Reads anew what may have changed without an answer that says so. */
  lookAgain: () => unknown;
};

type Change<T> = {
  /** Names what is changed: nothing else happens to it meanwhile. */
  key: string;
  send: () => Promise<T>;
  onDone: (result: T, isStaying: boolean) => void;
  failedText?: TextKey;
};

export type RunChange = ReturnType<typeof useEntryChange>;

/** Changes one thing at the server after a press. Whoever has left the screen hears no more of it. */
export function useEntryChange({ beginStay, show, lookAgain }: Options) {
  const { t } = useTranslation();
  const running = useRef(new Set<string>());

  return useCallback(
    async <T>({ key, send, onDone, failedText = 'chatx.actionFailed' }: Change<T>) => {
      if (running.current.has(key)) return;
      running.current.add(key);
      const isStaying = beginStay();
      try {
        if (!(await isStaying())) return;
        const result = await send();
        onDone(result, await isStaying());
      } catch (error) {
        if (isOutcomeUnknown(error)) lookAgain();
        // Somebody else, or another device, was faster: then trying again is no use.
        const isConflict = getApiErrorStatus(error) === 409;
        if (await isStaying()) show('', t(isConflict ? 'ledger.postChangedRetry' : failedText));
      } finally {
        running.current.delete(key);
      }
    },
    [beginStay, show, lookAgain, t],
  );
}
