import { loadAsync, useFonts } from 'expo-font';
import { Stack } from 'expo-router';
import * as SplashScreen from 'expo-splash-screen';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useSyncExternalStore } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import i18n from '@/i18n';
import { deleteExportLeftovers } from '@/platform/exportLeftovers';
import { SystemAlertHost } from '@/platform/systemAlert';
import { revokeChatConsent } from '@/services/matrix';
import { setupPush, teardownPush } from '@/services/push';
import { accountScreenStore, authStore, registerSessionCleanup, useAccountOwner } from '@/session';
import { clearBiometricPreferences } from '@/session/biometricUnlock';
import { setupCrashReporting } from '@/session/crashReporting';
import { iconFonts, textFonts } from '@/ui/appFonts';
import { AppearancePreferencesProvider } from '@/ui/appearance';
import { AppWindow } from '@/ui/AppWindow';
import { FullscreenVideoPlayer } from '@/ui/media/FullscreenVideoPlayer';
import { hydrateTheme, useTheme } from '@/ui/theme';

import { BiometricLockScreen } from './BiometricLockScreen';
import { ScreenFrame } from './ScreenFrame';
import { startGate } from './startGate';
import { useProtectedRoute } from './useProtectedRoute';

void SplashScreen.preventAutoHideAsync();
startGate.prepareAhead();
registerSessionCleanup({ teardownPush, revokeChatConsent, clearBiometricPreferences });

const FORM_ROUTES = ['init', 'login', 'register', 'forgot-password'];

/** Tells the services who is using the app, whenever that may have changed. */
function useSignedInServices(isReady: boolean, firstSegment: string | undefined) {
  // Push messages are received for one owner. A renewed token brings another one on the same screen.
  const { owner } = useAccountOwner();
  useEffect(() => {
    if (!isReady) return;
    let isCancelled = false;
    const introduce = async () => {
      const identity = await authStore.getSessionIdentity();
      if (isCancelled) return;
      void setupCrashReporting(identity);
      if (owner) void setupPush(i18n.language || 'en');
    };
    introduce().catch(() => {
      // The next change of the route tries again.
    });
    return () => {
      isCancelled = true;
    };
  }, [isReady, firstSegment, owner]);
}

/** True once texts can be drawn as they are meant; the system's typeface serves where ours fails. */
function useTypeface() {
  const [areFontsLoaded, fontError] = useFonts(textFonts);
  const canDraw = areFontsLoaded || fontError !== null;
  useEffect(() => {
    loadAsync(iconFonts).catch(() => {}); // each icon asks for its font again
  }, []);
  useEffect(() => {
    if (canDraw) void SplashScreen.hideAsync();
  }, [canDraw]);
  return canDraw;
}

export function RootLayout() {
  useEffect(() => {
    void hydrateTheme();
    void deleteExportLeftovers();
  }, []);
  return (
    <SafeAreaProvider>
      <AppearancePreferencesProvider>
        <App />
      </AppearancePreferencesProvider>
    </SafeAreaProvider>
  );
}

function App() {
  // The start goes on under the splash screen while the typeface loads.
  const canDraw = useTypeface();
  const gate = useProtectedRoute();
  const { firstSegment, biometricLocked } = gate;
  const { colors, mode } = useTheme();
  const { switching } = useSyncExternalStore(
    accountScreenStore.subscribe,
    accountScreenStore.getSnapshot,
  );
  useSignedInServices(gate.isReady, firstSegment);
  const canPlayVideos = gate.isReady && !gate.redirectTo && !biometricLocked && !switching;

  return (
    <>
      <StatusBar style={mode === 'dark' ? 'light' : 'dark'} />
      <AppWindow
        fullBleed={firstSegment === 'scan'}
        compact={firstSegment !== undefined && FORM_ROUTES.includes(firstSegment)}
      >
        <Stack
          screenOptions={{ headerShown: false, contentStyle: { backgroundColor: colors.bg } }}
          screenLayout={({ children, route }) => (
            <ScreenFrame routeName={route.name} gate={gate} canDraw={canDraw}>
              {children}
            </ScreenFrame>
          )}
        >
          <Stack.Screen name="switch-account" options={{ gestureEnabled: !switching }} />
        </Stack>
        {biometricLocked && canDraw && (
          <BiometricLockScreen
            onRetry={gate.retryBiometricUnlock}
            onLogout={gate.logoutFromBiometricLock}
          />
        )}
      </AppWindow>
      {canPlayVideos && <FullscreenVideoPlayer />}
      <SystemAlertHost />
    </>
  );
}
