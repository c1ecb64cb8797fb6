import { useEffect, useRef, useState } from 'react';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import {
  approveWebLoginSession,
  rejectWebLoginSession,
  scanWebLoginSession,
  type WebLoginSession,
} from '@/services/api';
import type { ApiEnvelope } from '@/services/api/types';

import { mapWebLoginErrorMessage } from './mapWebLoginErrorMessage';

type Phase =
  | { phase: 'loading' }
  | { phase: 'error'; message: string }
  | { phase: 'approved' }
  | { phase: 'ready'; session: WebLoginSession };

/** An answer that says no in its body is as much a refusal as one that says it in its status. */
async function accepted<T>(request: Promise<ApiEnvelope<T>>): Promise<T> {
  const { code, message, data } = await request;
  if (code !== 0) throw new Error(message);
  return data;
}

export function useWebLogin(sessionId: string | undefined, scanSecret: string | undefined) {
  const { t, i18n } = useTranslation();
  const [view, setView] = useState<Phase>({ phase: 'loading' });
  const [contextId, selectContext] = useState<string>();
  const [busyWith, setBusyWith] = useState<'approval' | 'rejection'>();
  const [failure, setFailure] = useState<string>();
  const hasRejected = useRef(false);
  const { language } = i18n;

  useEffect(() => {
    let isSuperseded = false;
    const show = (next: Phase) => {
      if (!isSuperseded) setView(next);
    };
    const scan = async () => {
      if (!sessionId || !scanSecret) {
        show({ phase: 'error', message: t('webLogin.errorInvalidQR') });
        return;
      }
      try {
        const session = await accepted(scanWebLoginSession(sessionId, scanSecret));
        if (!Array.isArray(session?.contexts)) throw new Error('');
        show({ phase: 'ready', session });
        const [only, ...others] = session.contexts;
        if (!isSuperseded) selectContext(others.length === 0 ? only?.contextId : undefined);
      } catch (error) {
        const message = mapWebLoginErrorMessage(t, error instanceof Error ? error.message : '');
        show({ phase: 'error', message });
      }
    };
    void scan();
    return () => {
      isSuperseded = true;
    };
    // `t` is a new function at each render; the language stands for it.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [sessionId, scanSecret, language]);

  async function reject() {
    if (hasRejected.current || !sessionId || !scanSecret) return;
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
      if (!sessionId || !scanSecret || !contextId || busyWith) return;
      setBusyWith('approval');
      setFailure(undefined);
      try {
        await accepted(approveWebLoginSession(sessionId, scanSecret, contextId));
        setView({ phase: 'approved' });
      } catch (error) {
        setFailure(mapWebLoginErrorMessage(t, error instanceof Error ? error.message : ''));
      } finally {
        setBusyWith(undefined);
      }
    },
    async decline() {
      setBusyWith('rejection');
      await reject();
      setBusyWith(undefined);
      goBack();
    },
    leave() {
      if (view.phase === 'ready') void reject();
      goBack();
    },
  };
}

export type WebLogin = ReturnType<typeof useWebLogin>;
