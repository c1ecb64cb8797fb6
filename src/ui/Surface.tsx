import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

import { useGlassChrome } from './appearance';
import { useTheme } from './theme';

type SurfaceProps = ViewProps & {
  /** "chrome" is the material of bars: it casts a shadow. */
  variant?: 'solid' | 'chrome';
  /** Keeps a bar opaque where the others are see-through. */
  blur?: boolean;
};

/**
 * A container in the theme's material. The outer view casts the shadow, the inner one cuts the content
 * to the round corners: one view can't do both.
 */
export default function Surface({
  variant = 'solid',
  blur = true,
  style,
  children,
  testID,
  ...rest
}: SurfaceProps) {
  const { material, radius } = useTheme();
  const isChrome = variant === 'chrome';
  const isGlass = useGlassChrome() && isChrome && blur;
  const fill = isGlass ? material.tint : material.solid;

  const { frame, corners, content } = splitStyle(
    StyleSheet.flatten([
      { borderRadius: radius.xl },
      // Android casts no shadow from a view without a background.
      isChrome && { ...material.shadow, backgroundColor: material.solid },
      style,
      isGlass && { backgroundColor: 'transparent' },
    ]),
  );
  const partId = (part: string) => testID && `${testID}-${part}`;

  return (
    <View {...rest} testID={testID} style={[frame, corners]}>
      <View testID={partId('content')} style={[styles.content, corners, content]}>
        <View
          testID={partId('background')}
          aria-hidden
          style={[
            styles.background,
            corners,
            {
              backgroundColor: fill,
              borderColor: material.border,
              borderWidth: material.borderWidth,
            },
          ]}
        />
        {children}
      </View>
    </View>
  );
}

const isCorner = (key: string) => /^border.*Radius$/.test(key) || key === 'borderCurve';
const isLayoutOfContent = (key: string) =>
  /^(padding.*|flexDirection|flexWrap|align(Items|Content)|justifyContent|(row|column)?gap)$/i.test(
    key,
  );

function splitStyle(style: ViewStyle) {
  const pick = (belongs: (key: string) => boolean): ViewStyle =>
    Object.fromEntries(Object.entries(style).filter(([key]) => belongs(key)));
  return {
    corners: pick(isCorner),
    content: pick(isLayoutOfContent),
    frame: pick((key) => !isCorner(key) && !isLayoutOfContent(key)),
  };
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, flexShrink: 1, overflow: 'hidden', backgroundColor: 'transparent' },
  background: { position: 'absolute', inset: 0, pointerEvents: 'none' },
});
