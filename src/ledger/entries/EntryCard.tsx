import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { DETAIL_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

export const CARD_PADDING = DETAIL_METRICS.horizontalPadding;

type Props = {
  testID: string;
  /** Who or what it is about, for example an `EntryPerson`. */
  head: ReactNode;
  /** Beside a head that doesn't tell it. */
  time?: string;
  menuTestID?: string;
  /** Without it there is nothing to do with the entry. */
  onMenu?: () => void;
  children: ReactNode;
};

/** One entry of a ledger: who, when, the way to its menu, and what it is about. */
export function EntryCard({ testID, head, time, menuTestID, onMenu, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.card}>
      <View style={styles.head}>
        <View style={styles.subject}>{head}</View>
        {time !== undefined && (
          <AppText preset="caption" style={styles.muted}>
            {time}
          </AppText>
        )}
        {onMenu && (
          <Pressable
            testID={menuTestID}
            role="button"
            aria-label={t('home.more')}
            onPress={onMenu}
            style={({ pressed }) => [styles.menu, pressed && styles.pressed]}
          >
            <AppText aria-hidden preset="headline" style={styles.muted}>
              ⋯
            </AppText>
          </Pressable>
        )}
      </View>
      {children}
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  card: {
    paddingHorizontal: CARD_PADDING,
    paddingVertical: spacing.md,
    gap: spacing.md,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  subject: { flex: 1 },
  muted: { color: colors.textMuted },
  pressed: { opacity: 0.6 },
  menu: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    marginRight: -14, // its dots end with the card
  },
}));
