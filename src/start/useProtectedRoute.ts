/*
 * Connects the start gate to the router. Each new first segment is passed to the gate, whose
 * snapshot comes back as what may be shown, a redirect or a lock. Once somebody is authorized on
 * the tabs, claims that were waiting are resumed.
 */
import { useSegments } from 'expo-router';
import { useEffect, useSyncExternalStore } from 'react';

import { getServerOrigin } from '@/environment';
import { publicClaimRoute, welcomeGiftRoute } from '@/environment/claimLinks';
import {
  clearPendingPublicClaim,
  recoverAppClipClaim,
  recoverInstallClaim,
  redirectSystemPath,
  takePendingAppClipClaim,
  takePendingPublicClaim,
  takeWelcomeGift,
} from '@/merchants/public/pendingClaims';
import { launchLink } from '@/platform/launchLink';
import { openAddress, replaceAddress, replaceRoute } from '@/platform/navigation';
import { accountScreenStore, authStore } from '@/session';

import { createClaimResume } from './createClaimResume';
import { isPublicRoute } from './routeRules';
import { startGate } from './startGate';

const resumeClaims = createClaimResume({
  takePendingPublicClaim,
  clearPendingPublicClaim,
  publicClaimRoute,
  takeWelcomeGift,
  welcomeGiftRoute,
  recoverAppClipClaim,
  takePendingAppClipClaim,
  recoverInstallClaim,
  getUserId: async () => (await authStore.getAuthUser())?.id,
  getSignIn: () => accountScreenStore.getSnapshot().revision,
  openRoute: openAddress,
});

/** A browser is at the page of a merchant's link before anybody could rewrite it. */
function openLaunchLink() {
  const path = launchLink();
  // Only paths under `/c/` or `/g/` go on to the claims code.
  if (!path || !/^\/[cg]\//.test(path)) return;
  const link = `https://${getServerOrigin()}${path}`;
  const target = redirectSystemPath({ path: link });
  // A link that comes back unchanged was not taken as a claim, so the address stays.
  if (target !== link) replaceAddress(target);
}

/** What may be shown on the present route; sends people who have to sign in to where they can. */
export function useProtectedRoute() {
  const firstSegment = useSegments()[0] as string | undefined;
  const gate = useSyncExternalStore(startGate.subscribe, startGate.getSnapshot);
  const { isAuthorized, redirectTo } = gate;

  useEffect(() => {
    void startGate.enter(firstSegment);
  }, [firstSegment]);

  useEffect(openLaunchLink, []);

  // The segment is compared without the slash, `init` with `/init`, so a page never redirects to
  // itself.
  const isRedirectDue =
    redirectTo !== undefined && gate.isReady && firstSegment !== redirectTo.slice(1);
  useEffect(() => {
    if (isRedirectDue) replaceRoute(redirectTo);
  }, [isRedirectDue, redirectTo]);

  const isOnTabs = firstSegment === '(tabs)';
  useEffect(() => {
    // What `resumeClaims` returns is handed to React as the clean-up, for when the person leaves
    // the tabs or loses access.
    if (isAuthorized && isOnTabs) return resumeClaims();
  }, [isAuthorized, isOnTabs]);

  // `isReady` is stricter than the gate's own: after a move from a public page to an inner one it
  // stays false until the gate has authorized somebody or set a redirect.
  return {
    firstSegment,
    isReady: gate.isReady && (isPublicRoute(firstSegment) || isAuthorized || !!redirectTo),
    redirectTo,
    biometricLocked: gate.isLocked,
    retryBiometricUnlock: startGate.retryBiometricUnlock,
    logoutFromBiometricLock: startGate.logoutFromBiometricLock,
  };
}
