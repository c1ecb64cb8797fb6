/*
 * Leads a scanned web login from 'loading' to 'ready' or 'error', and from 'ready' to 'approved'.
 * A scan runs on mount and again when the code or the language changes, and a superseded one may
 * no longer touch the view. `approve` needs the context chosen after the scan, while `decline` and
 * `leave` reject an open request and go back.
 */
import { useEffect, useRef, useState } from 'react';

import { useTranslation } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { goBack } from '@/platform/navigation';
import {
  approveWebLoginSession,
  rejectWebLoginSession,
  scanWebLoginSession,
  type WebLoginSession,
} from '@/services/api/auth';
import { accepted } from '@/services/api/accepted';

import { mapWebLoginErrorMessage } from './mapWebLoginErrorMessage';

type Phase =
  | { phase: 'loading' }
  | { phase: 'error'; message: string }
  | { phase: 'approved' }
  | { phase: 'ready'; session: WebLoginSession };

export type ScannedCode = { sessionId?: string; scanSecret?: string };

export function useWebLogin({ sessionId = '', scanSecret = '' }: ScannedCode) {
  const { t, i18n } = useTranslation();
  const [view, setView] = useState<Phase>({ phase: 'loading' });
  const [contextId, selectContext] = useState<string>();
  const [busyWith, setBusyWith] = useState<'approval' | 'rejection'>();
  const [failure, setFailure] = useState<string>();
  // Refs rather than state, because a second call must see the change at once, without waiting for
  // a render.
  const hasRejected = useRef(false);
  const isOpen = useRef(true);
  const { language } = i18n;

  useEffect(() => {
    let isSuperseded = false;
    const scan = async (): Promise<Phase> => {
      if (!sessionId || !scanSecret) {
        return { phase: 'error', message: t('webLogin.errorInvalidQR') };
      }
      try {
        const session = await accepted(scanWebLoginSession(sessionId, scanSecret));
        // Thrown into the `catch` below, so an answer without a list of contexts ends as an error
        // and never as 'ready'.
        if (!Array.isArray(session?.contexts)) throw new Error('');
        return { phase: 'ready', session };
      } catch (error) {
        return { phase: 'error', message: mapWebLoginErrorMessage(t, wordsOf(error)) };
      }
    };
    void scan().then((next) => {
      if (isSuperseded) return;
      setView(next);
      const contexts = next.phase === 'ready' ? next.session.contexts : [];
      // A single context needs no choice. With none or several the selection stays empty, and
      // `approve` does nothing until there is one.
      selectContext(contexts.length === 1 ? contexts[0]?.contextId : undefined);
    });
    return () => {
      isSuperseded = true;
    };
    // `t` also changes when labels arrive from the server, and that is no reason to scan again.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [sessionId, scanSecret, language]);

  useEffect(() => {
    // Set again here because React's strict mode runs the cleanup and then the effect once more,
    // which would leave the page marked as closed.
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  /** Once: whoever left while an answer was on its way must not be taken back a page further. */
  function close() {
    if (!isOpen.current) return;
    isOpen.current = false;
    goBack();
  }

  async function reject() {
    if (hasRejected.current) return;
    hasRejected.current = true;
    await rejectWebLoginSession(sessionId, scanSecret).catch(() => {
      // The web page gives up by itself after a while.
    });
  }

  return {
    view,
    contextId,
    selectContext,
    busyWith,
    failure,
    async approve() {
      if (!contextId || busyWith) return;
      setBusyWith('approval');
      setFailure(undefined);
      try {
        await accepted(approveWebLoginSession(sessionId, scanSecret, contextId));
        setView({ phase: 'approved' });
      } catch (error) {
        // The view stays 'ready', so the person can read the reason and try again.
        setFailure(mapWebLoginErrorMessage(t, wordsOf(error)));
      } finally {
        setBusyWith(undefined);
      }
    },
    async decline() {
      setBusyWith('rejection');
      // Waits until the rejection has ended, well or badly. If the person leaves meanwhile,
      // `close` has already run and does nothing here.
      await reject();
      close();
    },
    leave() {
      // Only an open request is rejected on the way out: an approved one must stay approved.
      // Leaving does not wait for the answer.
      if (view.phase === 'ready') void reject();
      close();
    },
  };
}

export type WebLogin = ReturnType<typeof useWebLogin>;
