import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useTranslation } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { goBack } from '@/platform/navigation';
import {
  approveAccountActionSession,
  rejectAccountActionSession,
  scanAccountActionSession,
} from '@/services/api/auth';
import { accepted } from '@/services/api/accepted';

import { useSignOut } from '../account/useSignOut';
import { mapAccountActionErrorMessage } from './accountActionTexts';

const SIGN_OUT_MS = 3000;

export type ScannedCode = { sessionId: string; scanSecret: string };

/** The change that a scanned code stands for, to be approved or declined. */
export function useAccountAction({ sessionId, scanSecret }: ScannedCode) {
  const { t } = useTranslation();
  const scanned = useLoaded(
    async (owner) => {
      const session = await accepted(scanAccountActionSession(sessionId, scanSecret, owner));
      if (session?.status !== 'SCANNED') throw new Error('');
      return session;
    },
    [sessionId, scanSecret],
  );
  const approval = useAction();
  const { isSigningOut, signOut } = useSignOut();
  const [isDeclining, setDeclining] = useState(false);
  const [isApproved, setApproved] = useState(false);
  const hasRejected = useRef(false);
  const hasLeft = useRef(false);

  const session = scanned.phase === 'ready' ? scanned.data : undefined;
  // The account itself hasn't changed when a shop was only moved to another one.
  const endsSession = isApproved && !session?.summary.originalAccount;

  const signOutByItself = useEffectEvent(signOut);
  useEffect(() => {
    if (!endsSession) return;
    const timer = setTimeout(() => void signOutByItself(), SIGN_OUT_MS);
    return () => clearTimeout(timer);
  }, [endsSession]);

  /** Once: an answer that comes late must not lead back a page further. */
  function leave() {
    if (hasLeft.current) return;
    hasLeft.current = true;
    goBack();
  }

  /** At most one. It goes out although the page may be gone by then. */
  async function reject() {
    if (hasRejected.current) return;
    hasRejected.current = true;
    await rejectAccountActionSession(sessionId, scanSecret).catch(() => {
      // The web page gives up by itself after a while.
    });
  }

  const errorText = (error: unknown) => mapAccountActionErrorMessage(t, wordsOf(error));
  return {
    scanned,
    session,
    scanError: scanned.phase === 'failed' ? errorText(scanned.error) : undefined,
    isApproved,
    endsSession,
    isSigningOut,
    isApproving: approval.isBusy,
    isDeclining,
    failure: approval.error === undefined ? undefined : errorText(approval.error),
    leave,

    async decline() {
      setDeclining(true);
      await reject();
      leave();
    },

    approve() {
      if (!session || hasRejected.current) return;
      void approval.run(
        async ({ owner }) => {
          const { contextId } = session;
          const answer = await accepted(
            approveAccountActionSession(sessionId, scanSecret, contextId, owner),
          );
          if (answer?.status !== 'APPROVED') throw new Error('');
        },
        () => setApproved(true),
      );
    },

    /** From the bar. Who leaves an open question says no to it, without waiting for the answer. */
    back() {
      if (approval.isBusy) return;
      if (endsSession) return void signOut();
      if (session && !isApproved) void reject();
      leave();
    },
  };
}

export type AccountAction = ReturnType<typeof useAccountAction>;
