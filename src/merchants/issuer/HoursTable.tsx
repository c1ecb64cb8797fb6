/*
 * Draws a merchant's week as one line for each listed day, the name on the left and the hours on
 * the right. hoursByDay sorts the raw value into days, and hoursText makes one text of each day's
 * entries. What is left to this component is the layout and the word for a closed day.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { ThemedListGroup } from '@/ui/ListGroup';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { LISTED_DAYS } from '../hours/businessHourEntry';
import { hoursByDay, hoursText } from './hoursByDay';

/** The week from Monday to Sunday. `businessHours` is what the server sent, whatever that is. */
export function HoursTable({ businessHours }: { businessHours: unknown }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  const hours = hoursByDay(businessHours);
  // No readable day hides the table altogether; as soon as one day is known, the others are listed
  // as closed.
  if (hours.size === 0) return null;
  return (
    <ThemedListGroup testID="issuer-info-hours" header={t('merchantDetail.businessHours')}>
      <View style={styles.week}>
        {LISTED_DAYS.map((day) => {
          // Empty for a day that is missing from the map as well as for one without opening times.
          // On a crowded screen "09:00-12:00, 14:00-18:00" breaks at the comma into two lines.
          const text = hoursText(hours.get(day));
          return (
            <View key={day} style={styles.day}>
              <AppText preset="callout" style={styles.name}>
                {t(`issuer.day_${day}`)}
              </AppText>
              <AppText preset="callout" style={[styles.hours, !text && styles.closed]}>
                {(isCrowded ? text.replaceAll(', ', '\n') : text) || t('merchantDetail.closed')}
              </AppText>
            </View>
          );
        })}
      </View>
    </ThemedListGroup>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  week: { gap: spacing.md, padding: spacing.lg },
  day: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.lg },
  name: { flexShrink: 0 },
  hours: { flexShrink: 1, textAlign: 'right' },
  closed: { color: colors.textMuted },
}));
