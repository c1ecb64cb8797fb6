/*
 * Draws one person's tickets: the usable ones, then the past ones under a row that folds, then a
 * button that loads older ones. The component keeps no state of its own. Taps go to the opened
 * object, which useOpenedTickets makes and the page passes back in, or to page.loadOlder. Sorting
 * and the status of each card are given the same moment, worked out once per render.
 */
import { useState } from 'react';
import { Pressable } from 'react-native';

import { useTranslation } from '@/i18n';
import { useClock } from '@/loading/useClock';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { TicketButton } from './TicketButton';
import { TicketCard } from './TicketCard';
import { sortTickets, ticketStatus } from './ticketRules';
import { readClock, type TicketPage } from './useEventTickets';

/** What somebody has opened in the list. Lives with the page, so that the other tab doesn't forget it. */
export function useOpenedTickets() {
  // One id for the whole list, so opening a second code closes the first.
  const [codeOf, showCodeOf] = useState<string>();
  // Undefined means that nobody has tapped the row yet, which is not the same as false.
  const [wantsPast, setWantsPast] = useState<boolean>();
  return { codeOf, showCodeOf, wantsPast, setWantsPast };
}

type Props = {
  page: TicketPage;
  opened: ReturnType<typeof useOpenedTickets>;
  /**
   * Must be there already: page.list is missing until the first answer, and nothing here checks
   * for that.
   */
  list: NonNullable<TicketPage['list']>;
  /** The page was opened for this one. */
  isSingle: boolean;
};

export function TicketList({ page, opened, list, isSingle }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // If the clock was read at 1000 and the tickets arrived at 1200, now becomes 1200, and a ticket
  // with an expiry of 1150 is judged by that.
  const { tickets, nextCursor, arrivedAt } = list;
  // The clock may have been read before the tickets came, some of which may have run out since.
  const now = Math.max(
    useClock(
      tickets.map(({ expiresAtClock }) => expiresAtClock),
      readClock,
    ),
    arrivedAt,
  );
  const { usable, past } = sortTickets(tickets, now);
  // Without a tap, the past tickets are open just when nothing is usable. After a tap the choice
  // stands, so false has to count as an answer, which || would ignore.
  const isPastOpen = opened.wantsPast ?? usable.length === 0;
  // A lone usable ticket shows its code at once and gets no toggle. With two, both codes stay
  // closed until one is tapped.
  const hasChoice = !isSingle && usable.length > 1;

  return (
    <>
      {usable.map((ticket) => {
        // A tap on the chosen ticket sets the id back to undefined and so closes its code.
        const isChosen = ticket.id === opened.codeOf;
        return (
          <TicketCard
            key={ticket.id}
            ticket={ticket}
            status={ticketStatus(ticket, now)}
            code={ticket.code}
            isCodeShown={!hasChoice || isChosen}
            onToggleCode={
              hasChoice ? () => opened.showCodeOf(isChosen ? undefined : ticket.id) : undefined
            }
          />
        );
      })}
      {!isSingle && usable.length === 0 && !page.isBusy && (
        <AppText style={styles.empty}>{t('eventTickets.noTickets')}</AppText>
      )}
      {!isSingle && past.length > 0 && (
        <Pressable
          role="button"
          aria-expanded={isPastOpen}
          onPress={() => opened.setWantsPast(!isPastOpen)}
          style={({ pressed }) => [styles.pastRow, pressed && styles.pressed]}
        >
          <AppText preset="callout" style={styles.pastLabel}>
            {`${t('eventTickets.history')} (${past.length}${nextCursor ? '+' : ''})`}
          </AppText>
          <AppText aria-hidden style={styles.empty}>
            {isPastOpen ? '▲' : '▼'}
          </AppText>
        </Pressable>
      )}
      {(isSingle || isPastOpen) &&
        past.map((ticket) => (
          <TicketCard key={ticket.id} ticket={ticket} status={ticketStatus(ticket, now)} />
        ))}
      {nextCursor && (
        <TicketButton
          isTonal
          label={t('eventTickets.more')}
          disabled={!page.canAsk}
          onPress={() => void page.loadOlder()}
        />
      )}
    </>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  empty: { color: colors.textMuted },
  pastRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: minTouchTarget(),
    gap: spacing.sm,
  },
  pastLabel: { fontWeight: '600' },
  pressed: { opacity: 0.7 },
}));
