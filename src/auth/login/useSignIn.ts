import { useEffect, useState } from 'react';

import i18n, { t, type TextKey } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import { getApiErrorStatus, unifiedLogin } from '@/services/api';
import { setupPush } from '@/services/push';
import { authStore } from '@/session';
import {
  authenticate,
  biometricIdentityKey,
  isBiometricAvailable,
  isBiometricEnabled,
} from '@/session/biometricUnlock';

import { offerBiometrics } from './offerBiometrics';
import { readSignIn, type SignInGoal, type SignInOutcome } from './readSignIn';

export type SignInMode = { isAddingAccount: boolean } & SignInGoal;

const normalized = (email: string) => email.trim().toLowerCase();

const outcomeTexts: Record<Exclude<SignInOutcome['kind'], 'signed-in' | 'refused'>, TextKey> = {
  throttled: 'auth.loginTooManyAttempts',
  failed: 'auth.loginFailedHint',
  'other-account': 'profile.switchAccountIdentityMismatch',
};

function errorText(error: unknown): string {
  if (getApiErrorStatus(error) === 429) return t('auth.loginTooManyAttempts');
  return (error instanceof Error && error.message) || t('auth.loginFailedHint');
}

const currentIdentityKey = async () => biometricIdentityKey(await authStore.getSessionIdentity());

/** What is remembered of the last sign-in on this device. */
async function readRemembered() {
  const [isOn, user] = await Promise.all([
    authStore.isRememberLoginEnabled(),
    authStore.getAuthUser(),
  ]);
  const login = isOn ? await authStore.getRememberedLogin() : null;
  const fits = login && (!user?.email || normalized(login.email) === normalized(user.email));
  if (!fits) return { isOn, email: user?.email ?? '', password: '' };
  // Whoever locked the app behind biometrics must not be let in by a filled-in password.
  const identityKey = await currentIdentityKey();
  const isLocked = identityKey !== undefined && (await isBiometricEnabled(identityKey));
  return { isOn, email: login.email, password: isLocked ? '' : login.password };
}

async function forgetMissingAccount(accountId: string, successorPublicId: string) {
  const missing = (await authStore.getSavedAccounts()).find(({ id }) => id === accountId);
  if (missing && missing.publicId !== successorPublicId) {
    await authStore.forgetSavedAccount(missing.publicId);
  }
}

async function rememberLogin(login: { email: string; password: string } | null) {
  await authStore.setRememberLoginEnabled(login !== null);
  if (login) await authStore.setRememberedLogin(login);
  else await authStore.clearRememberedLogin();
}

/** The state of the sign-in form. */
export function useSignIn({ isAddingAccount, accountId, prefillEmail }: SignInMode) {
  const [email, setEmail] = useState(isAddingAccount ? (prefillEmail ?? '') : '');
  const [password, setPassword] = useState('');
  const [isRemembered, setRemembered] = useState(false);
  const [rememberedEmail, setRememberedEmail] = useState<string>();
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState<string>();

  useEffect(() => {
    if (isAddingAccount) return;
    let isLeft = false;
    readRemembered().then(
      (remembered) => {
        if (isLeft) return;
        setRemembered(remembered.isOn);
        setEmail(remembered.email);
        setPassword(remembered.password);
        if (remembered.password) setRememberedEmail(normalized(remembered.email));
      },
      () => {}, // an empty form serves as well
    );
    return () => {
      isLeft = true;
    };
  }, [isAddingAccount]);

  const leave = () => replaceRoute('/(tabs)');

  async function signIn() {
    const login = { email: normalized(email), password };
    const goal = isAddingAccount ? { accountId, prefillEmail } : {};
    const outcome = readSignIn(
      await unifiedLogin(login.email, password, goal.accountId),
      login.email,
      goal,
    );
    if (outcome.kind === 'refused') return setError(outcome.message);
    if (outcome.kind !== 'signed-in') return setError(t(outcomeTexts[outcome.kind]));

    const { session, replacesMissingAccount } = outcome;
    await authStore.loginWithContexts(session);
    if (replacesMissingAccount && accountId) {
      await forgetMissingAccount(accountId, session.user.publicId).catch(() => {
        // An entry too many in the list of accounts harms nobody.
      });
    }
    await rememberLogin(isRemembered ? login : null);
    void setupPush(i18n.language || 'en');
    await offerBiometrics((await currentIdentityKey()) ?? session.user.walletAddress, leave);
  }

  return {
    email,
    password,
    isRemembered,
    isBusy,
    error,
    canSubmit: email.trim() !== '' && password.trim() !== '',
    setRemembered,
    changeEmail(next: string) {
      setEmail(next);
      setError(undefined);
      if (rememberedEmail === undefined || normalized(next) !== rememberedEmail) setPassword('');
    },
    changePassword(next: string) {
      setPassword(next);
      setError(undefined);
    },
    async submit() {
      if (isBusy) return;
      if (email.trim() === '' || password.trim() === '') {
        setError(t('auth.fillAllFields'));
        return;
      }
      setError(undefined);
      setBusy(true);
      await signIn().catch((failure) => setError(errorText(failure)));
      setBusy(false);
    },
    /** Brings a stored sign-in back for whoever the device recognises. */
    async unlock() {
      try {
        const key = await currentIdentityKey();
        const isOffered =
          key !== undefined && (await isBiometricAvailable()) && (await isBiometricEnabled(key));
        if (!isOffered) return setError(t('auth.faceIdNeedsSession'));
        if (!(await authenticate(t('biometric.unlockPrompt')))) return;
        if (await authStore.refreshSession()) replaceRoute('/(tabs)');
        else setError(t('auth.faceIdNeedsSession'));
      } catch {
        setError(t('auth.faceIdNeedsSession'));
      }
    },
  };
}
