/*
 * Builds the app's one start gate from the real storage, language, session and biometrics. The
 * slower parts of the preparation have a time limit, so they can't hold the start back for good.
 * Each change that the session reports makes the gate check whether its pages are still allowed.
 */
import { initServerEnv, reconcileEnvironmentStorageOrigin } from '@/environment';
import { loadSavedLanguage, t } from '@/i18n';
import {
  applyCachedBusinessTypeLabels,
  refreshBusinessTypeLabels,
} from '@/i18n/businessTypeLabels';
import { settleWithin } from '@/loading/settleWithin';
import { recoverClipboardClaim } from '@/merchants/public/pendingClaims';
import { isErasurePageShown } from '@/profile/public/accountErasure';
import { authStore, getSessionSnapshot, subscribeSessionOwner } from '@/session';
import { isCurrentAccountLocked } from '@/session/appLock';
import { authenticateDetailed } from '@/session/biometricUnlock';

import { createStartGate } from './createStartGate';

const PREPARATION_MS = 3000;

async function prepareStorage() {
  await initServerEnv();
  // Whoever reads the storage waits for this by itself; the start goes on without it.
  await settleWithin(
    reconcileEnvironmentStorageOrigin().catch(() => {}),
    PREPARATION_MS,
    undefined,
  );
}

/**
 * Answers true only if the session's snapshot is the same object before and after the read. A
 * sign-in that begins meanwhile thus isn't mistaken for an end.
 */
async function hasSessionEnded() {
  if (isErasurePageShown()) return false;
  const before = getSessionSnapshot();
  return !before.pending && !(await authStore.isLoggedIn()) && getSessionSnapshot() === before;
}

export const startGate = createStartGate({
  async prepare() {
    await Promise.all([
      prepareStorage(),
      settleWithin(loadSavedLanguage(), PREPARATION_MS, undefined),
      settleWithin(applyCachedBusinessTypeLabels(), PREPARATION_MS, undefined),
    ]);
  },
  refreshLabels: () => void refreshBusinessTypeLabels(),
  recoverClipboardClaim: () => void recoverClipboardClaim(),
  session: {
    isLoggedIn: authStore.isLoggedIn,
    refreshSession: authStore.refreshSession,
    logout: () => authStore.logout(),
    isBroken: authStore.isSessionBroken,
    hasEnded: hasSessionEnded,
  },
  isLockWanted: isCurrentAccountLocked,
  // The text is looked up at each prompt, because the saved language isn't loaded yet when this
  // module runs.
  prompt: () => authenticateDetailed(t('biometric.unlockPrompt')),
});

subscribeSessionOwner(() => void startGate.checkSession());
