import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { useAppViewport } from '@/ui/AppWindow';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = {
  text: string;
  isFailure?: boolean;
  testID: string;
};

/** A money message of which there is no card to show. */
export function MoneyNote({ text, isFailure, testID }: Props) {
  const styles = useStyles();
  return (
    <View testID={testID} style={[styles.note, isFailure && styles.failure]}>
      <AppText preset="callout" style={isFailure ? styles.failureText : styles.text}>
        {text}
      </AppText>
    </View>
  );
}

type LoadingProps = {
  isGift: boolean;
  /** The card will say when the money came. */
  isDated?: boolean;
  testID: string;
};

/** As high as the card that most probably comes, so that the room hardly moves then. */
export function MoneyLoading({ isGift, isDated = false, testID }: LoadingProps) {
  const { colors, typography } = useTheme();
  const { fontScale } = useAppViewport();
  const styles = useStyles();
  const { caption, title1, title3, footnote, callout, meta } = typography;
  const lines = [
    isGift ? caption : footnote,
    isGift ? title3 : title1,
    footnote,
    footnote,
    callout,
  ];
  if (isDated) lines.push(meta);
  const textHeight = lines.reduce((sum, { lineHeight }) => sum + lineHeight, 0) * fontScale;
  const minHeight = textHeight + (isGift ? 125 : 157); // what lies between the lines, and the link
  return (
    <View testID={testID} style={[styles.note, styles.loading, { minHeight }]}>
      <Spinner size="small" color={colors.textMuted} />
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
  loading: { width: 260, justifyContent: 'center' },
  text: { color: colors.text },
  failure: { borderColor: colors.dangerBorder, backgroundColor: colors.dangerSoft },
  failureText: { color: colors.dangerText },
}));
