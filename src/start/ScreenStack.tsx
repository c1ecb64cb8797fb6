import { Stack } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { type ComponentProps, memo, useSyncExternalStore } from 'react';

import { accountScreenStore } from '@/session';
import { useTheme } from '@/ui/theme';

import { ScreenFrame } from './ScreenFrame';

type ScreenLayout = NonNullable<ComponentProps<typeof Stack>['screenLayout']>;

const framed: ScreenLayout = ({ children, route }) => (
  <ScreenFrame routeName={route.name}>{children}</ScreenFrame>
);

/** All pages of the app. Steps of the start-up gate draw their frames anew, not the whole stack. */
export const ScreenStack = memo(function ScreenStack() {
  const { colors, mode } = useTheme();
  const { switching } = useSyncExternalStore(
    accountScreenStore.subscribe,
    accountScreenStore.getSnapshot,
  );
  return (
    <>
      <StatusBar style={mode === 'dark' ? 'light' : 'dark'} />
      <Stack
        screenOptions={{ headerShown: false, contentStyle: { backgroundColor: colors.bg } }}
        screenLayout={framed}
      >
        <Stack.Screen name="switch-account" options={{ gestureEnabled: !switching }} />
      </Stack>
    </>
  );
});
