/*
 * Tells how an accepted distribution stands, with an icon, a sentence and the id of the operation,
 * which can be selected for copying. It asks for nothing itself: a new status arrives through the
 * props, and the live region lets screen readers announce the changed sentence. If the draft has
 * no recipient name, the sentence has the address instead.
 */
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { themedStyles, useTheme } from '@/ui/theme';

import type { DistributionDraft } from './distributionDraft';
import type { Distribution } from './useDistribution';

/**
 * The page shows this only once there is an operation, so `NonNullable` spares a check for null in
 * here.
 */
type Props = { draft: DistributionDraft; operation: NonNullable<Distribution['operation']> };

/**
 * `Partial` makes a lookup possibly undefined, so the compiler insists on a fallback. A status
 * that isn't listed gets the "submitted" text, which keeps the page working for statuses unknown
 * to it.
 */
const titles: Partial<Record<string, TextKey>> = {
  SUCCEEDED: 'merchantDistribution.success',
  CANCELLED: 'merchantDistribution.cancelled',
  FAILED: 'merchantDistribution.failed',
  RECONCILIATION_REQUIRED: 'merchantDistribution.reconciliation',
};

/** What has become of a distribution that the server has accepted. */
export function DistributionResult({ draft, operation: { id, status } }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Only this one status earns the check mark and the success colour. All others share the muted
  // clock, so a failed and a cancelled distribution differ in their sentence alone.
  const hasSucceeded = status === 'SUCCEEDED';
  return (
    <>
      <View style={styles.card}>
        <View style={styles.outcome}>
          <AppIcon
            name={hasSucceeded ? 'check-circle' : 'history'}
            size={28}
            color={hasSucceeded ? colors.success : colors.textMuted}
          />
          <AppText role="status" aria-live="polite" preset="headline" style={styles.title}>
            {t(titles[status] ?? 'merchantDistribution.submitted', {
              nickname: draft.recipientName ?? draft.targetAddress,
              amount: draft.amount,
              token: draft.tokenLabel,
            })}
          </AppText>
        </View>
        <View>
          <AppText preset="footnote" style={styles.muted}>
            {t('merchantDistribution.operationId')}
          </AppText>
          <AppText selectable preset="footnote">
            {id}
          </AppText>
        </View>
      </View>
      <PrimaryButton label={t('common.done')} onPress={goBack} />
    </>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: { ...card, gap: spacing.lg, padding: spacing.lg },
  outcome: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  title: { flex: 1, minWidth: 0 }, // else a bare address pushes it out in browsers
  muted: { color: colors.textMuted },
}));
