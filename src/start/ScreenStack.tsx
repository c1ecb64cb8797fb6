import { Stack } from 'expo-router';
import { type ComponentProps, memo, useEffect, useSyncExternalStore } from 'react';
import { BackHandler } from 'react-native';

import { accountScreenStore } from '@/session';
import { useTheme } from '@/ui/theme';

import { ScreenFrame } from './ScreenFrame';

type ScreenLayout = NonNullable<ComponentProps<typeof Stack>['screenLayout']>;

const framed: ScreenLayout = ({ children, route }) => (
  <ScreenFrame routeName={route.name}>{children}</ScreenFrame>
);

/** All pages of the app. Steps of the start-up gate draw their frames anew, not the whole stack. */
export const ScreenStack = memo(function ScreenStack() {
  const { colors } = useTheme();
  const { switching } = useSyncExternalStore(
    accountScreenStore.subscribe,
    accountScreenStore.getSnapshot,
  );
  // The page that switches says how it ended; neither the phone's back key nor a swipe may leave it.
  useEffect(() => {
    if (!switching) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => true);
    return () => subscription.remove();
  }, [switching]);
  return (
    <Stack
      screenOptions={{ headerShown: false, contentStyle: { backgroundColor: colors.bg } }}
      screenLayout={framed}
    >
      <Stack.Screen name="switch-account" options={{ gestureEnabled: !switching }} />
    </Stack>
  );
});
