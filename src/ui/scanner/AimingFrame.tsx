/*
 * Draws four corner marks, and an optional hint below them, in the middle of what it is laid over.
 * The layout of its own overlay gives the viewport, from which follow the side of the square and
 * then the path of the marks. That path is drawn twice, the narrower accent on top of a wider
 * outline. Touches pass through to whatever lies beneath.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Path, Svg } from 'react-native-svg';

import { AppText } from '../AppText';
import { readableLabel, themedStyles, useTheme } from '../theme';
import { aimingFrameSide, cornerMarks } from './aimingFrameShape';

/** Shows where to hold a code. It only guides: a code is read wherever the camera sees it. */
export function AimingFrame({ hint }: { hint?: string }) {
  const { colors } = useTheme();
  const styles = useStyles();
  // Until the first layout is reported, 240 by 300 stands in and gives a side of 208, since 240 -
  // 32 is less than 300 - 80.
  const [viewport, setViewport] = useState({ width: 240, height: 300 });
  const side = aimingFrameSide(viewport);
  const marks = cornerMarks(side);

  return (
    <View onLayout={({ nativeEvent }) => setViewport(nativeEvent.layout)} style={styles.overlay}>
      <Svg aria-hidden width={side} height={side} fill="none">
        {/* The camera may show anything, also what has the colour of the marks. */}
        <Path d={marks} stroke={readableLabel(colors.accent, '#FFFFFF')} strokeWidth={5} />
        <Path d={marks} stroke={colors.accent} strokeWidth={3} />
      </Svg>
      {hint ? (
        <View style={styles.hint}>
          <AppText preset="footnote" style={styles.hintText}>
            {hint}
          </AppText>
        </View>
      ) : null}
    </View>
  );
}

const useStyles = themedStyles(({ radius }) => ({
  overlay: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 24,
    pointerEvents: 'none',
  },
  hint: {
    maxWidth: '90%',
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: 'rgba(0,0,0,0.8)',
    borderRadius: radius.pill,
  },
  hintText: { fontWeight: '600', color: '#FFFFFF', textAlign: 'center' },
}));
