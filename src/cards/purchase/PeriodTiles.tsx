/*
 * Lets people pick one lock period from tiles that act as a radio group. The choice lives in the
 * parent: a press hands the whole period to onChoose. A tile looks chosen only once the parent
 * passes that period back.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

import type { LockPeriodDiscount } from './discountRules';

type Props = {
  periods: LockPeriodDiscount[];
  chosen: LockPeriodDiscount | undefined;
  onChoose: (period: LockPeriodDiscount) => void;
};

export function PeriodTiles({ periods, chosen, onChoose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  return (
    <View role="radiogroup" aria-label={t('discount.selectPeriod')} style={styles.row}>
      {periods.map((period) => {
        const { lockDays, discountPercent } = period;
        // Compared by days, not by object, so the choice still shows when the list has been built
        // anew. This and the key need lockDays to be unique: of two periods with 30 days, both
        // would look chosen.
        const isChosen = lockDays === chosen?.lockDays;
        return (
          <Pressable
            key={lockDays}
            role="radio"
            aria-checked={isChosen}
            onPress={() => onChoose(period)}
            style={({ pressed }) => [
              styles.tile,
              isCrowded && styles.wideTile,
              isChosen && styles.chosen,
              pressed && styles.pressed,
            ]}
          >
            <AppText preset="title3">{`${discountPercent}%`}</AppText>
            <AppText preset="caption" style={styles.days}>
              {t('discount.lockDays', { days: lockDays })}
            </AppText>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Tiles start 92 wide and grow to fill their row. In a row of 320, three take 276 plus two gaps,
 * while a fourth would need 368 and wraps.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  tile: {
    flexGrow: 1,
    flexBasis: 92,
    minHeight: minTouchTarget(),
    alignItems: 'center',
    padding: spacing.md,
    gap: 2,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: radius.lg,
  },
  wideTile: { flexBasis: '40%' }, // two in a row
  chosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  pressed: { opacity: 0.7 },
  days: { textAlign: 'center', color: colors.textMuted },
}));
