import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import { createRest } from '@/store/createRest';

/**
 * Whenever a window opens or closes, no touch counts for a moment: the second of two quick taps would press
 * what has just come to lie under the finger.
 */
export const windowRest = createRest(350);

/** Takes the touches of that moment. Stands over everything else in the app's page and in each window. */
export function WindowRestLayer() {
  const isResting = useSyncExternalStore(windowRest.subscribe, windowRest.getSnapshot);
  if (!isResting) return null;
  return (
    <View
      testID="window-rest"
      aria-hidden
      collapsable={false}
      onStartShouldSetResponder={() => true}
      onResponderGrant={windowRest.begin}
      onResponderRelease={windowRest.begin}
      style={styles.layer}
    />
  );
}

const styles = StyleSheet.create({ layer: { position: 'absolute', inset: 0, zIndex: 10 } });
