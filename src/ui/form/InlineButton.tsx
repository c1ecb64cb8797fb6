/*
 * Draws a text label inside a Pressable whose frame comes from touchTargetFrame, and dims it while
 * it is pressed. Other Pressable props pass through, but role and style are set after them.
 * Callers can restyle only the text: textStyle comes last in its list and so wins over the accent
 * colour.
 */
import { Pressable, type PressableProps, type StyleProp, type TextStyle } from 'react-native';

import { AppText } from '../AppText';
import { themedStyles, type TypographyPreset } from '../theme';
import { touchTargetFrame } from '../touchTarget';

type Props = Omit<PressableProps, 'children' | 'style'> & {
  label: string;
  preset?: TypographyPreset;
  textStyle?: StyleProp<TextStyle>;
};

/** A word to press, as large for the finger as any button. */
export function InlineButton({
  label,
  preset = 'subhead',
  textStyle,
  role = 'button',
  ...rest
}: Props) {
  const styles = useStyles();
  return (
    <Pressable
      {...rest}
      role={role}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <AppText preset={preset} style={[styles.label, textStyle]}>
        {label}
      </AppText>
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  button: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center', padding: 4 },
  label: { color: colors.accentText, fontWeight: '600', textAlign: 'center' },
  pressed: { opacity: 0.6 },
}));
