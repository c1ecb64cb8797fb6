import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = {
  /** A spinner stands in for a missing text. */
  text?: string;
  isFailure?: boolean;
  testID: string;
};

/** A money message of which there is no card to show, or not yet. */
export function MoneyNote({ text, isFailure, testID }: Props) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID={testID} style={[styles.note, isFailure && styles.failure]}>
      {text === undefined ? (
        <Spinner size="small" color={colors.textMuted} />
      ) : (
        <AppText preset="callout" style={isFailure ? styles.failureText : styles.text}>
          {text}
        </AppText>
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  note: {
    minWidth: 180,
    maxWidth: '100%',
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.md,
    borderRadius: radius.xl,
    borderWidth: hairline,
    borderColor: colors.border,
    backgroundColor: colors.surfaceMuted,
  },
  text: { color: colors.text },
  failure: { borderColor: colors.dangerBorder, backgroundColor: colors.dangerSoft },
  failureText: { color: colors.dangerText },
}));
