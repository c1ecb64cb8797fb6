import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** Takes over the phone's back key, but only while the page is the one in front. */
export function useBackKey(onBack: () => void) {
  const isFocused = useIsFocused();
  const goBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!isFocused) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      goBack();
      return true;
    });
    return () => subscription.remove();
  }, [isFocused]);
}
