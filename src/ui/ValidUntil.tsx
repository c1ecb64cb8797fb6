/*
 * Shows a badge and a translated date for an expiry time, or renders nothing at all. The styles
 * come from two themed hooks, one shared with lists and one local to the line, and both run before
 * the early return because hooks must run in the same order on every render.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatFullDate } from '@/i18n/dates';

import { AppText } from './AppText';
import { limitedTimeBadgeStyles } from './listStyles';
import { themedStyles } from './theme';

type Props = {
  /** Unix seconds. */
  expiryTime?: number | null;
  testID?: string;
  badgeTestID?: string;
  dateTestID?: string;
};

/** Says until when a Token of limited time is good; nothing for all others. */
export function ValidUntil({ expiryTime, testID, badgeTestID, dateTestID }: Props) {
  const { t, i18n } = useTranslation();
  const badge = useBadgeStyles();
  const styles = useStyles();
  // Undefined, null, 0, NaN and negative times all end here. What remains is a positive number of
  // seconds, multiplied by 1000 below to get milliseconds.
  if (!expiryTime || !(expiryTime > 0)) return null;
  return (
    <View testID={testID} style={styles.line}>
      <View testID={badgeTestID} style={badge.badge}>
        <AppText style={badge.text}>{t('home.limitedTime')}</AppText>
      </View>
      <AppText testID={dateTestID} preset="caption" style={styles.date}>
        {t('card.validUntil', {
          date: formatFullDate(expiryTime * 1000, i18n.language),
        })}
      </AppText>
    </View>
  );
}

const useBadgeStyles = themedStyles(limitedTimeBadgeStyles);

const useStyles = themedStyles(({ colors, spacing }) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  date: { flexShrink: 1, color: colors.textMuted },
}));
