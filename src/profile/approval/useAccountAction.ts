/*
 * Carries a scanned account change from the scan through approval or refusal to the sign-out that
 * may follow. useApproval holds the state of the question; this hook gives it the account requests
 * and texts, and lets a scan or an approval count only with the expected status. Once an approval
 * ends the session, the remembered login is forgotten and a timer signs the user out, while going
 * back does so at once.
 */
import { useEffect, useEffectEvent } from 'react';

import { useTranslation } from '@/i18n';
import { useBackKey } from '@/platform/useBackKey';
import { accepted } from '@/services/api/accepted';
import {
  approveAccountActionSession,
  rejectAccountActionSession,
  scanAccountActionSession,
} from '@/services/api/approvals';
import type { AccountOwner } from '@/session';
import { forgetRememberedLogin } from '@/session/forgetRememberedLogin';

import { beginUserUpdate } from '../account/beginUserUpdate';
import { useSignOut } from '../account/useSignOut';
import { useStoredUser } from '../account/useStoredUser';
import { mapAccountActionErrorMessage } from './errorTexts';
import { type ScannedCode, useApproval } from './useApproval';

const SIGN_OUT_MS = 3000;

async function scan({ sessionId, scanSecret }: ScannedCode, owner: AccountOwner) {
  const session = await accepted(scanAccountActionSession(sessionId, scanSecret, owner));
  if (session?.status !== 'SCANNED') throw new Error('');
  return session;
}

/** The change that a scanned code stands for. Most of them end the session. */
export function useAccountAction(code: ScannedCode) {
  const { sessionId, scanSecret } = code;
  const { t } = useTranslation();
  const approval = useApproval(code, {
    scan,
    reject: () => rejectAccountActionSession(sessionId, scanSecret),
    errorText: (words) => mapAccountActionErrorMessage(t, words),
  });
  const { email } = useStoredUser();
  const { isSigningOut, signOut } = useSignOut();
  const { session, isApproved, isApproving } = approval;
  // The account itself hasn't changed when a shop was only moved to another one.
  const endsSession = isApproved && !session?.summary.originalAccount;

  // Effect events see the values of the latest drawing, so the effect below can depend on
  // endsSession alone: a new signOut or email doesn't start the three seconds again.
  const signOutByItself = useEffectEvent(signOut);
  const forgetLogin = useEffectEvent(async () => {
    const updateUser = beginUserUpdate();
    await forgetRememberedLogin(email);
    const { newEmail } = session?.summary ?? {};
    if (newEmail) await updateUser({ email: newEmail }); // what the next sign-in offers
  });
  useEffect(() => {
    if (!endsSession) return;
    void forgetLogin();
    const timer = setTimeout(() => void signOutByItself(), SIGN_OUT_MS);
    return () => clearTimeout(timer);
  }, [endsSession]);

  function back() {
    // Going back would send a refusal while the approval is still on its way, so it does nothing
    // until that is settled.
    if (isApproving) return;
    if (endsSession) void signOut();
    else approval.back();
  }
  useBackKey(endsSession && back); // it would leave the page, and with it the sign-out

  return {
    approval,
    endsSession,
    isSigningOut,

    approve() {
      if (!session) return;
      approval.approve(async (owner) => {
        const { contextId } = session;
        const answer = await accepted(
          approveAccountActionSession(sessionId, scanSecret, contextId, owner),
        );
        // Any other status is handled as a failed approval, so isApproved isn't set on the
        // strength of an answer alone.
        if (answer?.status !== 'APPROVED') throw new Error('');
      });
    },

    back,
  };
}
