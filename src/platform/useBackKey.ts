import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/**
 * Takes over the phone's back key, but only while the page is the one in front, and only while there is something
 * for the key to do.
 */
export function useBackKey(onBack: (() => void) | false) {
  const isFocused = useIsFocused();
  const isWanted = onBack !== false;
  const goBack = useEffectEvent(() => onBack && onBack());
  useEffect(() => {
    if (!isFocused || !isWanted) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      goBack();
      return true;
    });
    return () => subscription.remove();
  }, [isFocused, isWanted]);
}
