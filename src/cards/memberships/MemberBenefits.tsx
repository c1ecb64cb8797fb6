/*
 * Lists what a membership card opens to its holder: ticket sessions first, then a button to all
 * event tickets, then offers. Both lists come from the card and default to empty, and both draw
 * their rows with the same pressable component. A session row leads to the ticket page with its
 * session id, an offer row to the claim page with its campaign id. Nothing is loaded or stored
 * here.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { MembershipCard } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { sessionTime, withZone } from '../tickets/sessionTime';

type Props = { card: MembershipCard };

/** What merchants keep for their members. */
export function MemberBenefits({ card: { ticketSessions = [], offers = [] } }: Props) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  // The lengths are compared with zero because a bare 0 before && would itself be rendered, and
  // React Native allows no text directly inside a View. The button between the lists has no
  // condition, so a card with neither sessions nor offers still shows it.
  return (
    <>
      {ticketSessions.length > 0 && (
        <View>
          <AppText role="heading" preset="subhead" style={styles.heading}>
            {t('membershipOps.ticketSessions')}
          </AppText>
          {ticketSessions.map((session) => (
            <Benefit
              key={session.id}
              title={session.title}
              detail={withZone(sessionTime(session.startsAt, session, i18n.language), session)}
              onPress={() => openRoute('/event-tickets', { sessionId: session.id })}
            />
          ))}
        </View>
      )}
      <Button
        variant="secondary"
        label={t('membershipOps.memberTickets')}
        onPress={() => openRoute('/event-tickets')}
      />
      {offers.length > 0 && (
        <View>
          <AppText role="heading" preset="subhead" style={styles.heading}>
            {t('membershipOps.offers')}
          </AppText>
          {offers.map(({ id, title }) => (
            <Benefit
              key={id}
              title={title}
              onPress={() => openRoute('/public-claim', { campaignId: id })}
            />
          ))}
        </View>
      )}
    </>
  );
}

/**
 * Sessions pass their start time as detail; offers pass none, and their row then has the title
 * alone.
 */
type BenefitProps = { title: string; detail?: string; onPress: () => void };

function Benefit({ title, detail, onPress }: BenefitProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.benefit, pressed && styles.pressed]}
    >
      <View style={styles.texts}>
        <AppText preset="callout" style={styles.title}>
          {title}
        </AppText>
        {detail && (
          <AppText preset="footnote" style={styles.detail}>
            {detail}
          </AppText>
        )}
      </View>
      <MaterialIcons aria-hidden name="chevron-right" size={22} color={colors.textMuted} />
    </Pressable>
  );
}

/**
 * The texts take all the free width, which keeps the chevron at the far edge however short the
 * title is. The row's minimum height keeps it easy to touch when there is no detail line.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  heading: { fontWeight: '600' },
  benefit: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    paddingVertical: spacing.xs,
    gap: spacing.sm,
  },
  pressed: { opacity: 0.6 },
  texts: { flex: 1 },
  title: { color: colors.accentText, fontWeight: '600' },
  detail: { color: colors.textMuted },
}));
