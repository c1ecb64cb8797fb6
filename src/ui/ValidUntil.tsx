import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatLocalizedDate } from '@/i18n/dates';

import { AppText } from './AppText';
import { limitedTimeBadgeStyles } from './listStyles';
import { themedStyles } from './theme';

const DATE = { year: 'numeric', month: '2-digit', day: '2-digit' } as const;

/** Says until when a Token of limited time is good; nothing for all others. */
export function ValidUntil({ expiryTime = 0, testID }: { expiryTime?: number; testID?: string }) {
  const { t, i18n } = useTranslation();
  const badge = useBadgeStyles();
  const styles = useStyles();
  if (!(expiryTime > 0)) return null;
  return (
    <View testID={testID} style={styles.line}>
      <View style={badge.badge}>
        <AppText style={badge.text}>{t('home.limitedTime')}</AppText>
      </View>
      <AppText preset="caption" style={styles.date}>
        {t('card.validUntil', {
          date: formatLocalizedDate(expiryTime * 1000, i18n.language, DATE),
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
