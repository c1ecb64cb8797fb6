/*
 * Draws up to two short figures side by side, wrapping when the line is too narrow. The rate
 * depends on the Token alone, while the caller decides through `showEarnings` whether the earnings
 * belong there.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import type { ListedToken } from './types';

/**
 * Only two fields of the balance are asked for, so a caller needs no whole `ListedToken`.
 */
type Props = {
  balance: Pick<ListedToken, 'token' | 'cumulativeInterest'>;
  showEarnings: boolean;
  testID?: string;
};

/** The yearly rate of a Token that bears interest, and what it has earned the user. */
export function InterestFigures({ balance, showEarnings, testID }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The rate is in hundredths of a percent: 5 is shown as 0.05 and 0 as 0. Only null or undefined
  // hides it, so a plain truth test would wrongly drop a rate of zero.
  const { annualRateBps } = balance.token;
  return (
    <View testID={testID} style={styles.figures}>
      {annualRateBps != null && (
        <AppText preset="footnote" style={styles.rate}>
          {t('issuer.apr', { rate: annualRateBps / 100 })}
        </AppText>
      )}
      {showEarnings && (
        <AppText preset="footnote" style={styles.earnings}>
          {t('issuer.myEarnings', { amount: balance.cumulativeInterest ?? '—' })}
        </AppText>
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing, tag }) => ({
  figures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md, rowGap: 2 },
  rate: { fontWeight: '600', color: tag.success.text },
  earnings: { color: colors.textMuted },
}));
