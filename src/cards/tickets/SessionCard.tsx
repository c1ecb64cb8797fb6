/*
 * Shows one event session with its times, its limit for each person and either the reason why
 * nothing can be taken or a button for each tier. The rules come from sessionRules; this code
 * joins them with the tickets in the page's list and with the clock. A press passes session and
 * tier to page.take.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { useClock } from '@/loading/useClock';
import type { TicketSession } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import {
  canTake,
  claimWindowOf,
  isPaid,
  obstacleOf,
  personLimitOf,
  type Tier,
} from './sessionRules';
import { sessionSpan, sessionTime } from './sessionTime';
import { StatusPill } from './StatusPill';
import { TicketButton } from './TicketButton';
import type { TicketPage } from './useEventTickets';

type Props = { session: TicketSession; page: TicketPage };

/** An event, and the tickets that this person can get for it. */
export function SessionCard({ session, page }: Props) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { event, title, merchant, venue, opensAt, closesAt, instructions } = session;
  // Until the list is loaded the check runs with no tickets, so an obstacle that depends on held
  // ones can only show up afterwards.
  const obstacle = obstacleOf(session, page.list?.tickets ?? []);
  const at = (time: string) => ({ date: sessionTime(time, session, i18n.language) });
  const limit = personLimitOf(session);
  // Undefined when the session carries no personal availability; then only the limit is named. The
  // test below is against undefined and not for truth, so a remaining 0 is still told: limit 4 and
  // remaining 0 gives the text with both numbers.
  const remaining = session.personalAvailability?.remaining;

  // Filtering before the join avoids a stray separator: with no event name and the title "Day 2"
  // the heading is just "Day 2". An obstacle takes the place of all tiers, so no button is offered
  // beside it.
  return (
    <View testID="event-tickets-session" style={styles.card}>
      <View style={styles.texts}>
        <AppText role="heading" preset="headline">
          {[event?.name, title].filter(Boolean).join(' · ')}
        </AppText>
        <AppText preset="subhead">{`${merchant.name} · ${venue}`}</AppText>
        <AppText preset="subhead" style={styles.muted}>
          {sessionSpan(session, i18n.language)}
        </AppText>
      </View>
      <View style={styles.texts}>
        <AppText preset="footnote" style={styles.muted}>
          {t('eventTickets.claimOpens', at(opensAt))}
        </AppText>
        {closesAt && (
          <AppText preset="footnote" style={styles.muted}>
            {t('eventTickets.claimDeadline', at(closesAt))}
          </AppText>
        )}
        {instructions ? <AppText preset="subhead">{instructions}</AppText> : null}
        <AppText preset="footnote" style={styles.muted}>
          {remaining === undefined
            ? t('eventTickets.personLimitOnly', { limit })
            : t('eventTickets.personLimitInfo', { limit, remaining })}
        </AppText>
      </View>
      {obstacle ? (
        <StatusPill text={t(obstacle.text)} tone={obstacle.tone} />
      ) : (
        <Tiers session={session} page={page} />
      )}
    </View>
  );
}

/**
 * The clock is read here and not in SessionCard, so it runs only while no obstacle stands, and a
 * tick renders the tiers again without the rest of the card.
 */
function Tiers({ session, page }: Props) {
  const now = useClock(claimWindowOf(session));
  // A tier is disabled when the page can't start a request or when canTake refuses it at the
  // clock's present time. Each row gets its own closure, so TierRow needs to know neither page nor
  // session.
  return session.tiers.map((tier) => (
    <TierRow
      key={tier.id}
      tier={tier}
      disabled={!page.canAsk || !canTake(session, tier, now)}
      onTake={() => void page.take(session, tier)}
    />
  ));
}

type TierProps = { tier: Tier; disabled: boolean; onTake: () => void };

/**
 * Only an explicit false in memberEligible brings the membership warning; a missing value says
 * nothing. A level without a translation is shown as the server sent it. The warning doesn't
 * disable the button by itself: that rests on the disabled prop alone. A paid tier is worded as a
 * reservation with its price, others as a claim by name.
 */
function TierRow({ tier, disabled, onTake }: TierProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { name, requiredMembership: level, memberEligible, priceCents, paymentSymbol } = tier;
  return (
    <View style={styles.tier}>
      {level && (
        <AppText preset="footnote" style={styles.muted}>
          {t('eventTickets.membershipRequired', {
            level: t(`membershipOps.${level}`, { defaultValue: level }),
          })}
        </AppText>
      )}
      {memberEligible === false && (
        <AppText preset="footnote">{t('eventTickets.TICKET_MEMBERSHIP_REQUIRED')}</AppText>
      )}
      <TicketButton
        label={
          isPaid(tier)
            ? t('eventTickets.reservePaid', {
                name,
                amount: formatStoredCentsAmount(priceCents),
                symbol: paymentSymbol ?? '',
              })
            : t('eventTickets.claim', { name })
        }
        disabled={disabled}
        onPress={onTake}
      />
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.md,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  texts: { gap: spacing.xs },
  muted: { color: colors.textMuted },
  tier: { gap: spacing.xs },
}));
