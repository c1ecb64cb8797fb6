/*
 * Takes a password change from the typed draft to the signing out. submit checks the draft on the
 * device, save sends it inside one useAction, then the remembered login is forgotten and a dialog
 * offers the button that signs out. A ref outlives the single attempts and keeps a password whose
 * answer was lost, so a second try can tell that the first had worked.
 */
import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';

import { useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { changePassword, setPassword } from '@/services/api/credentials';
import type { AccountOwner } from '@/session';
import { forgetRememberedLogin } from '@/session/forgetRememberedLogin';
import type { Feedback } from '@/ui/form/FeedbackCard';
import { useDialog } from '@/ui/useDialog';

import { useSignOut } from '../account/useSignOut';
import { useStoredUser } from '../account/useStoredUser';
import { findPasswordFault } from './findPasswordFault';

/** Only the present password can be changed into itself. */
const isPresentPassword = (password: string, owner: AccountOwner) =>
  accepted(changePassword(password, password, owner)).then(
    () => true,
    () => false,
  );

const emptyDraft = { old: '', next: '', confirmation: '' };

export function usePasswordChange() {
  const { t } = useTranslation();
  const user = useStoredUser();
  // typed.old stays a string for every account; the draft below is what turns it into undefined.
  const [typed, setTyped] = useState(emptyDraft);
  const [feedback, setFeedback] = useState<Feedback>();
  const request = useAction();
  // A ref and not state: nothing on screen depends on it, and a later attempt must read the newest
  // value, whichever render its save came from.
  const unansweredPassword = useRef<string>(undefined);
  const { show, dialogProps } = useDialog();
  const { isSigningOut, signOut } = useSignOut();
  // Accounts that came through a provider have none. Where nobody knows, there is one.
  const draft = { ...typed, old: user.hasPassword === false ? undefined : typed.old };

  const fail = (message: string) => setFeedback({ tone: 'error', message });

  async function save(owner: AccountOwner) {
    const { old, next } = draft;
    try {
      await accepted(
        old === undefined ? setPassword(next, owner) : changePassword(old, next, owner),
      );
    } catch (error) {
      // After a lost answer the new password may be the present one, and the old one a wrong one.
      const isRepeated = unansweredPassword.current === next;
      // Say a change from "old" to "new" went through but its answer was lost. Trying again is
      // refused, as "old" is no longer right, yet changing "new" into "new" passes and proves that
      // the work is done, so save returns as a success.
      if (isRepeated && (await isPresentPassword(next, owner))) return;
      // A clear refusal leaves the ref alone, so an earlier lost answer still counts at the next
      // try.
      if (isOutcomeUnknown(error)) unansweredPassword.current = next;
      throw error;
    }
  }

  function submit() {
    Keyboard.dismiss(); // what comes of it stands at the top of the form
    setFeedback(undefined);
    // A draft with a fault ends here and sends no request.
    const fault = findPasswordFault(draft);
    if (fault) return fail(t(fault));
    void request.run(
      async ({ owner }) => {
        await save(owner);
        // Runs after save, which throws on failure, so a refused change keeps the remembered
        // login.
        await forgetRememberedLogin(user.email);
      },
      () => {
        // The passwords leave the state at once, while the signing out waits for the button in the
        // dialog.
        setTyped(emptyDraft);
        show(t('profile.changePasswordSuccess'), t('profile.changePasswordReloginHint'), [
          { text: t('common.understood'), onPress: signOut },
        ]);
      },
      (error) =>
        fail(getLocalizedApiErrorMessage(t, wordsOf(error), 'profile.changePasswordFailedHint')),
    );
  }

  return {
    user,
    draft,
    feedback,
    isChanging: request.isBusy,
    isBusy: request.isBusy || isSigningOut,
    dialogProps,
    submit,
    // Feedback spoke of the former draft, so typing removes it. Merging into the latest state
    // keeps the fields that are not named.
    change(changes: Partial<typeof emptyDraft>) {
      setFeedback(undefined);
      setTyped((others) => ({ ...others, ...changes }));
    },
  };
}
