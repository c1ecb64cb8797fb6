import { Stack, useNavigationContainerRef } from 'expo-router';
import { type ComponentProps, memo, useEffect, useSyncExternalStore } from 'react';
import { BackHandler, StyleSheet, View } from 'react-native';

import { followNavigation } from '@/platform/navigation';
import { accountScreenStore } from '@/session';
import { useTheme } from '@/ui/theme';

import { ClosingWall } from './ClosingWall';
import { ScreenFrame } from './ScreenFrame';

type ScreenLayout = NonNullable<ComponentProps<typeof Stack>['screenLayout']>;

const framed: ScreenLayout = ({ children, route, navigation }) => (
  <View
    // While the next page slides in, the phone still takes taps for this one: the second of two quick taps
    // would open that page twice.
    onStartShouldSetResponderCapture={() => !navigation.isFocused()}
    style={styles.page}
  >
    <ScreenFrame routeName={route.name}>{children}</ScreenFrame>
  </View>
);
const styles = StyleSheet.create({ page: { flex: 1 } });

/** All pages of the app. Steps of the start-up gate draw their frames anew, not the whole stack. */
export const ScreenStack = memo(function ScreenStack() {
  const { colors } = useTheme();
  const { switching } = useSyncExternalStore(
    accountScreenStore.subscribe,
    accountScreenStore.getSnapshot,
  );
  const container = useNavigationContainerRef();
  useEffect(() => followNavigation(container), [container]);
  // The page that switches says how it ended; neither the phone's back key nor a swipe may leave it.
  useEffect(() => {
    if (!switching) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => true);
    return () => subscription.remove();
  }, [switching]);
  return (
    <ClosingWall>
      <Stack
        screenOptions={{ headerShown: false, contentStyle: { backgroundColor: colors.bg } }}
        screenLayout={framed}
      >
        <Stack.Screen name="switch-account" options={{ gestureEnabled: !switching }} />
      </Stack>
    </ClosingWall>
  );
});
