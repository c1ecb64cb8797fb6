import { createContext, type Ref, useContext } from 'react';
import { Platform, StyleSheet, Text, type TextProps, type TextStyle } from 'react-native';

import { type TypographyPreset, useTheme } from './theme';
import { withoutPiles } from './withoutPiles';

export type AppTextProps = TextProps & { ref?: Ref<Text>; preset?: TypographyPreset };

const IsNested = createContext(false);

/**
 * Every visible text of the app. Styles name a weight, never a family: each weight of Inter is a font
 * file of its own, and this finds it.
 */
export function AppText({ preset, style, children, ...rest }: AppTextProps) {
  const { colors, typography } = useTheme();
  const isNested = useContext(IsNested);
  const presetStyle = preset && typography[preset];
  const ownStyle = StyleSheet.flatten(style) as TextStyle | undefined;
  const weight = ownStyle?.fontWeight ?? presetStyle?.fontWeight ?? '400';

  const text = (
    <Text
      {...rest}
      style={[
        styles.base,
        // A nested text takes the colour and size around it.
        !isNested && { color: colors.text, fontSize: typography.subhead.fontSize },
        presetStyle,
        style,
        !ownStyle?.fontFamily && {
          fontFamily: faces[weight] ?? faces['400'],
          fontWeight: weightBesideFace(weight),
        },
      ]}
    >
      {withoutPiles(children)}
    </Text>
  );
  return isNested ? text : <IsNested value>{text}</IsNested>;
}

// Asked for a bold face by weight as well, Android looks for a bolder file and ends at its own font. A
// browser needs the weight for what Inter hasn't, such as Chinese.
const weightBesideFace = (weight: TextStyle['fontWeight']) =>
  Platform.OS === 'web' ? weight : 'normal';

const faces: Partial<Record<string | number, string>> = {
  '100': 'Inter_300Light',
  '200': 'Inter_300Light',
  '300': 'Inter_300Light',
  '400': 'Inter_400Regular',
  '500': 'Inter_500Medium',
  '600': 'Inter_600SemiBold',
  '700': 'Inter_700Bold',
  '800': 'Inter_800ExtraBold',
  '900': 'Inter_800ExtraBold',
};

const styles = StyleSheet.create({ base: { letterSpacing: 0 } });
