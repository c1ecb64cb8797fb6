import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { LoadingPage } from '@/ui/LoadingPage';

const NOTICEABLE_MS = 500;

/** Says that the app is at work while a slow server keeps the gate shut; a quick start shows nothing. */
export function SlowStart() {
  const [isNoticeable, setNoticeable] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setNoticeable(true), NOTICEABLE_MS);
    return () => clearTimeout(timer);
  }, []);
  if (!isNoticeable) return null;
  return (
    <View style={StyleSheet.absoluteFill}>
      <LoadingPage />
    </View>
  );
}
