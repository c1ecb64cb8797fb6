import { useState } from 'react';
import { View } from 'react-native';

import { AppText } from '../AppText';
import { themedStyles } from '../theme';
import { aimingFrameSide } from './aimingFrameSide';

/** Shows where to hold a code. It only guides: a code is read wherever the camera sees it. */
export function AimingFrame({ hint }: { hint?: string }) {
  const styles = useStyles();
  const [viewport, setViewport] = useState({ width: 240, height: 300 });
  const side = aimingFrameSide(viewport);

  return (
    <View onLayout={({ nativeEvent }) => setViewport(nativeEvent.layout)} style={styles.overlay}>
      <View style={{ width: side, height: side }}>
        <View style={[styles.corner, styles.topLeft]} />
        <View style={[styles.corner, styles.topRight]} />
        <View style={[styles.corner, styles.bottomLeft]} />
        <View style={[styles.corner, styles.bottomRight]} />
      </View>
      {hint ? (
        <View style={styles.hint}>
          <AppText style={styles.hintText}>{hint}</AppText>
        </View>
      ) : null}
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, typography }) => ({
  overlay: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 24,
    pointerEvents: 'none',
  },
  corner: { position: 'absolute', width: 28, height: 28, borderColor: colors.accent },
  topLeft: { top: 0, left: 0, borderTopWidth: 3, borderLeftWidth: 3 },
  topRight: { top: 0, right: 0, borderTopWidth: 3, borderRightWidth: 3 },
  bottomLeft: { bottom: 0, left: 0, borderBottomWidth: 3, borderLeftWidth: 3 },
  bottomRight: { bottom: 0, right: 0, borderBottomWidth: 3, borderRightWidth: 3 },
  hint: {
    maxWidth: '90%',
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: 'rgba(0,0,0,0.8)',
    borderRadius: radius.pill,
  },
  hintText: { ...typography.footnote, fontWeight: '600', color: '#fff', textAlign: 'center' },
}));
