/*
 * Shows the history of one card as lines of small text, with a button for older entries below
 * them. The entries and the mark for the next page come from the card, while loading and its state
 * come from the parent through the "older" prop. Each entry is turned into a single line by
 * collecting its parts and joining them.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { formatLocalizedDateTime } from '@/i18n/dates';
import type { MembershipCard, MembershipEntry } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { themedStyles } from '@/ui/theme';

import { useServerWord } from './useServerWord';

export type OlderHistory = {
  load: () => void;
  /** For any card: they wait for each other. */
  isLoading: boolean;
  /**
   * True just for the card whose last attempt failed; the button then offers a retry, which calls
   * the same load.
   */
  hasFailed: boolean;
};

type Props = { card: MembershipCard; older: OlderHistory };

/**
 * Without historyNext there is nothing older to ask for, and the button is left out.
 */
export function MembershipHistory({ card: { history = [], historyNext }, older }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.history}>
      <AppText role="heading" preset="subhead" style={styles.heading}>
        {t('membershipOps.history')}
      </AppText>
      {history.map((entry) => (
        <Entry key={entry.id} entry={entry} />
      ))}
      {historyNext && (
        <Button
          variant="text"
          fullWidth={false}
          label={t(older.hasFailed ? 'membershipOps.retry' : 'membershipOps.moreHistory')}
          disabled={older.isLoading}
          onPress={older.load}
        />
      )}
    </View>
  );
}

function Entry({ entry }: { entry: MembershipEntry }) {
  const { t, i18n } = useTranslation();
  const wordFor = useServerWord();
  const styles = useStyles();
  const { createdAt, action, lifecycleAction, fromLevel, toLevel, rule, netCents } = entry;
  // The more specific lifecycleAction wins over action when an entry has both.
  const parts = [
    formatLocalizedDateTime(createdAt, i18n.language),
    wordFor(lifecycleAction ?? action),
  ];
  // An entry that names the same level twice, such as VIP and VIP, gets no arrow.
  if (fromLevel && toLevel && fromLevel !== toLevel) {
    parts.push(`${wordFor(fromLevel)} → ${wordFor(toLevel)}`);
  }
  // The comparison with undefined lets a net amount of 0 cents through, which a plain truth test
  // would drop.
  if (action === 'AUTO_LEVEL' && rule && netCents !== undefined) {
    const net = formatStoredCentsAmount(netCents);
    parts.push(t('membershipOps.autoReason', { version: rule.version, net }));
  }
  return (
    <AppText preset="footnote" style={styles.entry}>
      {parts.join(' · ')}
    </AppText>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  history: { gap: spacing.xs },
  heading: { fontWeight: '600' },
  entry: { color: colors.textMuted },
}));
