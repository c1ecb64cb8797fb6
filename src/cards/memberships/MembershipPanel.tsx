/*
 * Puts together the whole view of one membership card: merchant, state and level, expiry,
 * progress, credential, benefits and history. The parent passes the state separately from the
 * card, and that state decides what is shown. The card itself supplies the rest of the content,
 * and the history controls are passed on untouched.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { formatLocalizedDateTime } from '@/i18n/dates';
import type { MembershipCard } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { StatusPill } from '../tickets/StatusPill';
import { MemberBenefits } from './MemberBenefits';
import { MembershipHistory, type OlderHistory } from './MembershipHistory';
import { RankCredential } from './RankCredential';
import { useServerWord } from './useServerWord';

/**
 * The pill falls back to "neutral" for a state that has no entry here, so a new state from the
 * server looks like an expired card and doesn't break the panel.
 */
const tones = {
  ACTIVE: 'success',
  SUSPENDED: 'warning',
  EXPIRED: 'neutral',
  REVOKED: 'danger',
} as const;

type Props = {
  card: MembershipCard;
  /** As of now, which the card itself may not know yet. */
  state: MembershipCard['state'];
  history: OlderHistory;
};

export function MembershipPanel({ card, state, history }: Props) {
  const { t, i18n } = useTranslation();
  const wordFor = useServerWord();
  const styles = useStyles();
  // Progress and benefits ask the state prop, not card.state: a card stored as ACTIVE whose
  // validUntil has just passed arrives here as EXPIRED and loses both. Credential and history stay
  // visible in every state, so an ended membership can still be looked up.
  return (
    <View testID={`membership-${card.id}`} style={styles.card}>
      <AppText role="heading" preset="headline" style={styles.merchant}>
        {card.merchant.name}
      </AppText>
      <StatusPill
        text={`${wordFor(state)} · ${wordFor(card.level)}`}
        tone={tones[state] ?? 'neutral'}
      />
      <AppText preset="subhead" style={styles.muted}>
        {t('membershipOps.expiry', {
          date: formatLocalizedDateTime(card.validUntil, i18n.language),
        })}
      </AppText>
      {state === 'ACTIVE' && card.progress && (
        <AppText preset="subhead">
          {t('membershipOps.progress', {
            net: formatStoredCentsAmount(card.progress.netCents),
            threshold: formatStoredCentsAmount(card.progress.thresholdCents),
            version: card.progress.ruleVersion,
          })}
        </AppText>
      )}
      {card.credential && <RankCredential credential={card.credential} />}
      {state === 'ACTIVE' && <MemberBenefits card={card} />}
      <MembershipHistory card={card} older={history} />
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
  merchant: { fontWeight: '700' },
  muted: { color: colors.textMuted },
}));
