/*
 * Draws a whole page for the end of an action: an icon, a heading with its message, and a single
 * button. It keeps no state of its own. The caller brings the words and the press handler, and
 * `isGood` picks both the icon and its colour.
 */
import { View } from 'react-native';

import AppIcon from './AppIcon';
import { AppText } from './AppText';
import { PrimaryButton } from './Button';
import { themedStyles, useTheme } from './theme';

type Props = {
  title: string;
  message: string;
  /**
   * Left out, it counts as false: the page then shows `close-circle` in the danger colour, so
   * success has to be stated.
   */
  isGood?: boolean;
  /** Names the one button: there is nothing left to do but to go on. */
  label: string;
  /**
   * Reaches only the button, as `loading`; icon and words stay as they are.
   */
  isBusy?: boolean;
  onPress: () => void;
};

/** What became of a request, in place of the page that asked for it. */
export function OutcomePage({ title, message, isGood = false, label, isBusy, onPress }: Props) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.page}>
      <AppIcon
        name={isGood ? 'check-circle' : 'close-circle'}
        size={56}
        color={isGood ? colors.accent : colors.danger}
      />
      <View role="alert" aria-live="polite" style={styles.texts}>
        <AppText role="heading" preset="title3" style={styles.centred}>
          {title}
        </AppText>
        <AppText style={[styles.centred, styles.muted]}>{message}</AppText>
      </View>
      <PrimaryButton label={label} loading={isBusy} onPress={onPress} style={styles.button} />
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing._2xl,
    gap: spacing._2xl,
  },
  texts: { gap: spacing.sm },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  button: { maxWidth: 360, alignSelf: 'center', width: '100%' },
}));
