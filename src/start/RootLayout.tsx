/*
 * Sets up the start gate, fonts, time zone and the session's cleanup hooks once as the module
 * loads, then draws the frame in which all screens live. The gate's state from useProtectedRoute
 * decides what stands over the screen stack: a notice of a slow start or the biometric lock. The
 * same state, together with the account's owner, tells crash reporting and push who is signed in,
 * and neither hears anything before the gate is ready.
 */
import { useEffect, useSyncExternalStore } from 'react';

import i18n, { renewTexts } from '@/i18n';
import { startAfterFirstScreen } from '@/loading/firstScreen';
import { deleteExportLeftovers } from '@/platform/exportLeftovers';
import { prepareFonts } from '@/platform/fonts';
import { SystemAlertHost } from '@/platform/systemAlert';
import { followTimeZone } from '@/platform/timeZone';
import { WindowRestLayer } from '@/platform/windowRest';
import { revokeChatConsent } from '@/services/matrix/chatConsent';
import { setupPush, silenceDevice, teardownPush } from '@/services/push';
import { accountScreenStore, authStore, registerSessionCleanup, useAccountOwner } from '@/session';
import { clearBiometricPreferences } from '@/session/appLock';
import { setupCrashReporting } from '@/session/crashReporting';
import { AppearancePreferencesProvider } from '@/ui/appearance';
import { AppWindow } from '@/ui/AppWindow';
import { FullscreenVideoPlayer } from '@/ui/media/FullscreenVideoPlayer';
import { hydrateTheme } from '@/ui/theme';

import { BiometricLockScreen } from './BiometricLockScreen';
import { ScreenStack } from './ScreenStack';
import { isPublicRoute, routeRules } from './routeRules';
import { SlowStart } from './SlowStart';
import { startGate } from './startGate';
import { SystemLook } from './SystemLook';
import { useProtectedRoute } from './useProtectedRoute';

void startGate.prepareAhead();
prepareFonts();
followTimeZone(renewTexts); // clock times among them
registerSessionCleanup({
  teardownPush: (token) => teardownPush(token), // the push service loads when it is first wanted
  revokeChatConsent,
  clearBiometricPreferences,
});

/** Tells the services who is using the app, whenever that may have changed. */
function useSignedInServices(isReady: boolean, firstSegment: string) {
  // A renewed token and another wallet of the same account bring a new owner on the same page, too.
  const { owner } = useAccountOwner();

  // The identity may arrive after the route or the owner has changed again. The flag drops such a
  // late answer, so that it can't overwrite what the newer run of the effect reports.
  useEffect(() => {
    if (!isReady) return;
    let isCancelled = false;
    authStore.getSessionIdentity().then(
      (identity) => isCancelled || void setupCrashReporting(identity),
      () => {}, // the next change of the route tries again
    );
    return () => {
      isCancelled = true;
    };
  }, [isReady, firstSegment, owner]);

  // What startAfterFirstScreen returns becomes the effect's cleanup, so React calls it before the
  // effect runs again, for instance when somebody signs in. With an owner, push is set up at once
  // and told whether the page is still a public one.
  useEffect(() => {
    if (!isReady) return;
    if (!owner) return startAfterFirstScreen(() => silenceDevice());
    void setupPush(i18n.language || 'en', { isSigningIn: isPublicRoute(firstSegment) });
  }, [isReady, firstSegment, owner]);
}

export function RootLayout() {
  const gate = useProtectedRoute();
  const { firstSegment = '', isReady, biometricLocked } = gate;
  const { width } = routeRules(firstSegment);
  const { switching } = useSyncExternalStore(
    accountScreenStore.subscribe,
    accountScreenStore.getSnapshot,
  );
  useSignedInServices(isReady, firstSegment);
  useEffect(() => {
    void hydrateTheme();
    void deleteExportLeftovers();
  }, []);

  // The stack stays mounted in every state, so navigation isn't lost while the app is locked. The
  // lock takes precedence over the slow start: a gate that is both locked and not ready shows only
  // the lock. The video player leaves the tree as soon as a redirect, the lock or an account
  // switch begins.
  return (
    <AppearancePreferencesProvider>
      <AppWindow fullBleed={width === 'full'} compact={width === 'narrow'}>
        <SystemLook />
        <ScreenStack />
        {!isReady && !biometricLocked && <SlowStart />}
        {biometricLocked && (
          <BiometricLockScreen
            onRetry={gate.retryBiometricUnlock}
            onLogout={gate.logoutFromBiometricLock}
          />
        )}
      </AppWindow>
      <WindowRestLayer />
      {isReady && !gate.redirectTo && !biometricLocked && !switching && <FullscreenVideoPlayer />}
      <SystemAlertHost />
    </AppearancePreferencesProvider>
  );
}
