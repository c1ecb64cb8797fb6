/*
 * Keeps the state of the sign-in form and carries out its two ways in, by password and by
 * biometric unlock. For a plain sign-in the fields are first filled from what the device
 * remembers, unless typing was quicker. A submit asks the server and lets readSignIn judge the
 * answer. The session is then stored, the login remembered or forgotten, and biometrics offered
 * before the tabs open.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import i18n, { t, type TextKey } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { usePublicAction } from '@/loading/usePublicAction';
import { useVisit } from '@/loading/useVisit';
import { replaceRoute } from '@/platform/navigation';
import { getApiErrorStatus } from '@/services/api/apiError';
import { unifiedLogin } from '@/services/api/signIn';
import { setupPush } from '@/services/push';
import { authStore } from '@/session';
import { currentIdentityKey } from '@/session/currentIdentityKey';

import { normalizeEmail } from '@/services/api/normalizeEmail';
import { lastReset } from '../lastReset';
import { offerBiometrics } from './offerBiometrics';
import { readSignIn, type SignInGoal, type SignInOutcome } from './readSignIn';
import { readRememberedLogin, rememberLogin } from './rememberedLogin';
import { unlockStoredSignIn } from './unlockStoredSignIn';

export type SignInMode = { isAddingAccount: boolean } & SignInGoal;

/**
 * 'refused' is left out because it brings the server's own words. A new kind of outcome won't
 * compile until it has a text here.
 */
const outcomeTexts: Record<Exclude<SignInOutcome['kind'], 'signed-in' | 'refused'>, TextKey> = {
  throttled: 'auth.loginTooManyAttempts',
  failed: 'auth.loginFailedHint',
  'other-account': 'profile.switchAccountIdentityMismatch',
};

/**
 * A 429 may arrive as a thrown error or as the envelope's code; both end in the same text.
 */
function errorText(error: unknown): string {
  if (getApiErrorStatus(error) === 429) return t('auth.loginTooManyAttempts');
  return wordsOf(error) || t('auth.loginFailedHint');
}

/**
 * Finds the entry by `id` but removes it by `publicId`. If the successor has the same `publicId`,
 * removal would hit the account that was just stored, so it is skipped.
 */
async function forgetMissingAccount(accountId: string, successorPublicId: string) {
  const missing = (await authStore.getSavedAccounts()).find(({ id }) => id === accountId);
  if (missing && missing.publicId !== successorPublicId) {
    await authStore.forgetSavedAccount(missing.publicId);
  }
}

/** The state of the sign-in form. */
export function useSignIn({ isAddingAccount, ...goal }: SignInMode) {
  // Read at mount and not again; another prefilled address needs a new mount, which the key in
  // LoginScreen brings about.
  const [email, setEmail] = useState(goal.prefillEmail ?? '');
  const [password, setPassword] = useState('');
  /** The field holds, or may still hold a part of, what was remembered. */
  const [isPasswordFilledIn, setPasswordFilledIn] = useState(false);
  const [isRemembered, setRemembered] = useState(false);
  // The normalized address that the filled-in password belongs to; undefined as long as none was
  // filled in.
  const [rememberedEmail, setRememberedEmail] = useState<string>();
  const { isBusy, run } = usePublicAction();
  const beginVisit = useVisit();
  const [error, setError] = useState<string>();
  // A ref, because the callback made at mount must see typing that came after it.
  const hasTyped = useRef(false);

  useEffect(() => {
    if (isAddingAccount) return;
    let isLeft = false;
    readRememberedLogin().then(
      (remembered) => {
        if (isLeft) return;
        // Set even if something was typed, as the checkbox doesn't depend on the two fields.
        setRemembered(remembered.isOn);
        if (hasTyped.current) return; // quicker than the phone's storage
        setEmail(remembered.email);
        setPassword(remembered.password);
        setPasswordFilledIn(remembered.password !== '');
        if (remembered.password) setRememberedEmail(normalizeEmail(remembered.email));
      },
      () => {}, // an empty form serves as well
    );
    return () => {
      isLeft = true;
    };
  }, [isAddingAccount]);

  async function signIn(isActive: () => boolean) {
    const login = { email: normalizeEmail(email), password };
    // The password goes out exactly as typed; just the address is normalized.
    const answer = await unifiedLogin(login.email, password, goal.accountId);
    // Whoever has gone on elsewhere, maybe as somebody else, must not be carried off.
    if (!isActive()) return;
    const outcome = readSignIn(answer, login.email, goal);
    if (outcome.kind === 'refused') return setError(outcome.message);
    if (outcome.kind !== 'signed-in') return setError(t(outcomeTexts[outcome.kind]));

    const { session, replacesMissingAccount } = outcome;
    await authStore.loginWithContexts(session);
    if (replacesMissingAccount && goal.accountId) {
      await forgetMissingAccount(goal.accountId, session.user.publicId).catch(() => {
        // An entry too many in the list of accounts harms nobody.
      });
    }
    // Without the tick, null also wipes a login kept from an earlier time.
    await rememberLogin(isRemembered ? login : null);
    // Not awaited, so push setup doesn't delay the way into the app.
    void setupPush(i18n.language || 'en', { isSigningIn: true });
    const identityKey = (await currentIdentityKey()) ?? session.user.walletAddress;
    await offerBiometrics(session.user, identityKey, () => replaceRoute('/(tabs)'));
  }

  function changePassword(next: string) {
    hasTyped.current = true;
    setPassword(next);
    // Just an emptied field ends this state, for a shortened password is still a part of the
    // remembered one.
    if (next === '') setPasswordFilledIn(false);
    setError(undefined);
  }

  // Sees the address of the latest render, so the subscription below can last from mount to
  // unmount.
  const dropOldPassword = useEffectEvent(() => {
    if (lastReset.getSnapshot()?.email === normalizeEmail(email)) changePassword('');
  });
  useEffect(() => lastReset.subscribe(() => dropOldPassword()), []);

  return {
    email,
    password,
    isPasswordFilledIn,
    isRemembered,
    isBusy,
    error,
    canSubmit: email.trim() !== '' && password.trim() !== '',
    setRemembered,
    changePassword,
    changeEmail(next: string) {
      setEmail(next);
      changePassword(normalizeEmail(next) === rememberedEmail ? password : '');
    },
    submit() {
      // Checked here too, because the keyboard's submit key doesn't pass through the disabled
      // button.
      if (email.trim() === '' || password.trim() === '') {
        setError(t('auth.fillAllFields'));
        return;
      }
      setError(undefined);
      // Taken before the request starts, so that signIn can tell afterwards whether this visit
      // still lasts.
      const isActive = beginVisit();
      void run(
        () => signIn(isActive),
        undefined,
        (failure) => setError(errorText(failure)),
      );
    },
    // No text comes back after success or a declined prompt, and either clears the former error.
    async unlock() {
      const missing = await unlockStoredSignIn();
      setError(missing && t(missing));
    },
  };
}
