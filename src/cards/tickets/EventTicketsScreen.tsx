/*
 * Shows a person's event tickets, either one ticket named by the route or the full page with
 * search, tabs and orders. The route parameters become props of an inner page, whose state and
 * requests come from one hook; its result is handed down to the search, the bar and the lists, so
 * they act on the same data. Failures and the authorization PIN surface here, over whichever list
 * is open.
 */
import { useLocalSearchParams } from 'expo-router';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, type Translate, useTranslation } from '@/i18n';
import { AuthorizationPinModal } from '@/payments/public/AuthorizationPinModal';
import { ownReasonText } from '@/payments/public/moneyFault';
import { paymentErrorText } from '@/payments/public/paymentErrorText';
import AppDialog from '@/ui/AppDialog';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { MovingRows } from '@/ui/rest/MovingRows';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import type { Doubt } from './createEventTickets';
import { OrderList } from './OrderList';
import { SessionSearch } from './SessionSearch';
import { TicketList, useOpenedTickets } from './TicketList';
import { TicketsBar } from './TicketsBar';
import { type TicketPage, type TicketPageProps, useEventTickets } from './useEventTickets';

/**
 * A route parameter can also arrive as an array or be missing. Those and an empty string become
 * undefined, so an empty ticketId opens the full page and not a single ticket.
 */
const singleText = (value: unknown) => (typeof value === 'string' && value ? value : undefined);

export function EventTicketsScreen() {
  const { ticketId, sessionId } = useLocalSearchParams();
  // The key remounts the page when either parameter changes, so no state of the former ticket or
  // code is carried over. As JSON the pair keeps its positions: ["a",null] and [null,"a"] stay
  // different keys.
  return (
    <TicketsPage
      key={JSON.stringify([ticketId, sessionId])}
      ticketId={singleText(ticketId)}
      invitedSessionId={singleText(sessionId)}
    />
  );
}

function TicketsPage(props: TicketPageProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const page = useEventTickets(props);
  // Held here and not in TicketList, which unmounts while the orders tab is open; what it holds
  // outlives that switch.
  const opened = useOpenedTickets();
  const { list, failure } = page;
  // A single ticket hides the search, the tabs and the orders, and its list shows whatever
  // page.tab says.
  const isSingle = props.ticketId !== undefined;

  // The sticky index 1 counts the ScrollView's children, so TicketsBar must stay the second. That
  // is why the View around the search is rendered even when empty: without it the bar would move
  // to index 0 and the list would stick instead. The spinner and the retry line appear only while
  // there is no list, so a later read leaves the shown one in place.
  return (
    <TitledPage title={t('eventTickets.title')}>
      <MovingRows ids={placesOf(page)}>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          stickyHeaderIndices={[1]}
          contentContainerStyle={{ paddingBottom: bottom + 24 }}
        >
          <View>
            {!isSingle && <SessionSearch page={page} invitedSessionId={props.invitedSessionId} />}
          </View>
          <TicketsBar page={page} hasTabs={!isSingle} />
          <View style={styles.list}>
            {!list && page.isBusy && <Spinner color={colors.accent} />}
            {!list && page.canAsk && page.readError !== undefined && (
              <RetryLine error={page.readError} onRetry={() => void page.refresh()} />
            )}
            {list && (isSingle || page.tab === 'tickets') && (
              <TicketList page={page} opened={opened} list={list} isSingle={isSingle} />
            )}
            {list && !isSingle && page.tab === 'orders' && (
              <OrderList page={page} orders={list.orders} />
            )}
          </View>
        </ScrollView>
      </MovingRows>
      <AppDialog
        visible={failure?.isShown ?? false}
        message={failure && failureText(t, failure)}
        onRequestClose={page.dismissFailure}
      />
      <AuthorizationPinModal authorization={page.authorization} />
    </TitledPage>
  );
}

/** All that may push the page's buttons up or down. */
const placesOf = ({ session, list }: TicketPage) => [
  JSON.stringify(session),
  ...(list?.orders ?? []).map(({ id, payable, releasable }) => `${id} ${payable} ${releasable}`),
];

/**
 * The Record type demands a text for each Doubt, so a new one can't be added without its words.
 */
const doubtTexts: Record<Doubt, TextKey> = {
  CLAIM_UNKNOWN: 'campaignDetail.claimResultUnknownHint',
  PAYMENT_UNKNOWN: 'receipt.resultUnknownMessage',
};

/**
 * A doubt goes first, even when an error came with it, because its text tells that the result is
 * unknown. A code without an error is looked up under its own key, with the general error text as
 * fallback. Otherwise the error's own reason is preferred to the payment wording.
 */
function failureText(t: Translate, { code, error }: NonNullable<TicketPage['failure']>) {
  if (code in doubtTexts) return t(doubtTexts[code as Doubt]);
  return error === undefined
    ? t(`eventTickets.${code}`, { defaultValue: t('eventTickets.error') })
    : (ownReasonText(t, error) ?? paymentErrorText(t, error, 'eventTickets.error'));
}

const useStyles = themedStyles(({ spacing }) => ({
  list: { padding: spacing.lg, gap: spacing.md },
}));
