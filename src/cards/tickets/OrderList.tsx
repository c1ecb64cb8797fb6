/*
 * Renders a person's ticket orders as cards with status, amount, references and the steps still
 * open. Whether an order can be paid or released is read from flags on the order itself, while the
 * page decides if a request may start now. Both buttons hand the whole order back to the page's
 * methods, so the cards keep no state.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { labelled } from '@/i18n/labelled';
import type { TicketOrder } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { TicketButton } from './TicketButton';
import { orderStatus, sortOrders } from './ticketRules';
import { TicketStatus } from './TicketStatus';
import type { TicketPage } from './useEventTickets';

type Props = { page: TicketPage; orders: readonly TicketOrder[] };

/** Places for paid tickets, those that wait for their payment first. */
export function OrderList({ page, orders }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // While the page is busy an empty list isn't called empty, since the running request may still
  // bring orders.
  if (orders.length === 0 && !page.isBusy) {
    return <AppText style={styles.muted}>{t('eventTickets.noOrders')}</AppText>;
  }
  // Keyed by order id, so a card stays with its order when the sorting moves it.
  return sortOrders(orders).map((order) => <OrderCard key={order.id} page={page} order={order} />);
}

function OrderCard({ page, order }: { page: TicketPage; order: TicketOrder }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { title, merchantName, amountCents, sessionId, tavrinOrder } = order;
  // The order number and the claim code use a ternary because an empty string left by && would be
  // text directly in a View, which React Native doesn't allow. The flags payable and releasable
  // are tested separately, so an order with both gets two buttons, the release in the quieter
  // variant.
  return (
    <View testID={`ticket-order-${order.id}`} style={styles.card}>
      <AppText role="heading" preset="headline">{`${title} · ${merchantName}`}</AppText>
      <TicketStatus status={orderStatus(order)} />
      <AppText preset="callout" style={styles.amount}>
        {`${formatStoredCentsAmount(amountCents)} ${tavrinOrder.token.symbol}`}
      </AppText>
      {tavrinOrder.orderNo ? (
        <AppText selectable preset="caption" style={styles.muted}>
          {labelled(t('eventTickets.orderNo'), tavrinOrder.orderNo)}
        </AppText>
      ) : null}
      {sessionId ? (
        <AppText selectable preset="caption" style={styles.muted}>
          {labelled(t('eventTickets.claimCode'), sessionId)}
        </AppText>
      ) : null}
      {order.payable && (
        <TicketButton
          label={t('eventTickets.pay')}
          disabled={!page.canAsk}
          onPress={() => void page.pay(order)}
        />
      )}
      {order.releasable && (
        <TicketButton
          isTonal
          label={t('eventTickets.releaseHold')}
          disabled={!page.canAsk}
          onPress={() => void page.release(order)}
        />
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.sm,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  amount: { fontWeight: '700' },
  muted: { color: colors.textMuted },
}));
