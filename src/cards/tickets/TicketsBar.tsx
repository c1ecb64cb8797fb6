import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { TicketButton } from './TicketButton';
import type { TicketPage } from './useEventTickets';

/** Stays in sight while the page scrolls. */
export function TicketsBar({ page, hasTabs }: { page: TicketPage; hasTabs: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { list } = page;
  return (
    <View style={[styles.bar, !hasTabs && styles.withoutTabs]}>
      <TicketButton
        isTonal
        label={t('eventTickets.refresh')}
        disabled={!page.canAsk}
        onPress={() => void page.refresh()}
      />
      {hasTabs && (
        <View role="tablist" style={styles.tabs}>
          <Tab
            label={t('eventTickets.myTickets')}
            count={list && `${list.tickets.length}${list.nextCursor ? '+' : ''}`}
            isSelected={page.tab === 'tickets'}
            onPress={() => page.showTab('tickets')}
          />
          <Tab
            label={t('eventTickets.paidOrders')}
            count={list?.orders.length}
            isSelected={page.tab === 'orders'}
            hasDot={list?.orders.some(({ payable }) => payable)}
            onPress={() => page.showTab('orders')}
          />
        </View>
      )}
    </View>
  );
}

type TabProps = {
  label: string;
  /** Missing until it is known: a lost connection doesn't mean that somebody has no tickets. */
  count?: string | number;
  isSelected: boolean;
  hasDot?: boolean;
  onPress: () => void;
};

function Tab({ label, count, isSelected, hasDot, onPress }: TabProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="tab"
      aria-selected={isSelected}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tab,
        isSelected && styles.selected,
        pressed && styles.pressed,
      ]}
    >
      <AppText preset="subhead" style={[styles.label, isSelected && styles.selectedLabel]}>
        {count === undefined ? label : `${label} (${count})`}
      </AppText>
      {hasDot && <View testID="event-tickets-payable" style={styles.dot} />}
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, hairline, spacing }) => ({
  bar: {
    paddingHorizontal: spacing.lg,
    paddingTop: spacing.sm,
    gap: spacing.xs,
    backgroundColor: colors.bg,
    borderBottomWidth: hairline,
    borderBottomColor: colors.border,
  },
  withoutTabs: { paddingBottom: spacing.sm },
  tabs: { flexDirection: 'row' },
  tab: {
    flex: 1,
    minHeight: minTouchTarget(),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingVertical: spacing.xs,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  selected: { borderBottomColor: colors.text },
  pressed: { opacity: 0.7 },
  label: { flexShrink: 1, textAlign: 'center', color: colors.textMuted },
  selectedLabel: { fontWeight: '600', color: colors.text },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.danger },
}));
