/*
 * Draws the button that asks for everything anew and, where the page has tabs, the two tabs with
 * their counts. It keeps no state: taps go to page.refresh and page.showTab, and what they change
 * comes back in through page. A dot on the tab for orders says that at least one loaded order can
 * be paid.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { Tab } from '@/ui/Tab';
import { themedStyles } from '@/ui/theme';

import { TicketButton } from './TicketButton';
import type { TicketPage } from './useEventTickets';

/** Stays in sight while the page scrolls. */
export function TicketsBar({ page, hasTabs }: { page: TicketPage; hasTabs: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Missing until the first answer, and then counted gets undefined and leaves the number out,
  // while an empty list gives (0). Twenty loaded tickets with a nextCursor read (20+), since more
  // can be loaded.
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
            label={counted(
              t('eventTickets.myTickets'),
              list && `${list.tickets.length}${list.nextCursor ? '+' : ''}`,
            )}
            isSelected={page.tab === 'tickets'}
            onPress={() => page.showTab('tickets')}
          />
          <Tab
            label={counted(t('eventTickets.paidOrders'), list?.orders.length)}
            isSelected={page.tab === 'orders'}
            onPress={() => page.showTab('orders')}
          >
            {list?.orders.some(({ payable }) => payable) && (
              <View testID="event-tickets-payable" style={styles.dot} />
            )}
          </Tab>
        </View>
      )}
    </View>
  );
}

/** Without a number until it is known: a lost connection doesn't mean that somebody has no tickets. */
const counted = (label: string, count?: string | number) =>
  count === undefined ? label : `${label} (${count})`;

/**
 * The padding below is added only without tabs; with them, the tabs stand directly on the border
 * of the bar.
 */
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
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.danger },
}));
