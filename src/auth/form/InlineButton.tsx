/*
 * Renders a short label as a pressable text that dims while pressed or disabled.
 */
import { Pressable, type PressableProps, type StyleProp, type TextStyle } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

/**
 * children and style are left out because the component sets both itself; textStyle reaches the
 * label alone.
 */
type Props = Omit<PressableProps, 'children' | 'style'> & {
  label: string;
  textStyle?: StyleProp<TextStyle>;
};

/** A word to press, as large for the finger as any button. */
export function InlineButton({ label, textStyle, role = 'button', ...rest }: Props) {
  // The remaining props are spread before role and style, so they can't override them.
  const styles = useStyles();
  return (
    <Pressable
      {...rest}
      role={role}
      style={({ pressed }) => [
        styles.button,
        pressed && styles.pressed,
        rest.disabled && styles.disabled,
      ]}
    >
      <AppText preset="subhead" style={[styles.label, textStyle]}>
        {label}
      </AppText>
    </Pressable>
  );
}

/**
 * When pressed and disabled both apply, the later entry in the style list wins: the opacity is
 * 0.5.
 */
const useStyles = themedStyles(({ colors }) => ({
  button: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center', padding: 4 },
  label: { color: colors.accentText, fontWeight: '600', textAlign: 'center' },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.5 },
}));
