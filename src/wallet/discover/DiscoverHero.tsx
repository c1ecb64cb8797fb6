/*
 * Sums up the page at its top: how many campaigns and merchants there are, the first name of each,
 * and a warning when loading has failed. All of it is worked out from the two lists on each
 * render, with no state of its own. Figures and warning don't exclude each other: after a failure
 * with rows left from before, both are drawn.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { Campaign, DiscoverMerchant } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = {
  /**
   * The first one is named in a chip, so the order matters here and in `merchants`.
   */
  campaigns: readonly Campaign[];
  merchants: readonly DiscoverMerchant[];
  /** The lists below are older than they should be, or empty. */
  hasFailed: boolean;
};

export function DiscoverHero({ campaigns, merchants, hasFailed }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Without an answer nobody knows that there are none.
  const isKnown = !hasFailed || campaigns.length + merchants.length > 0;
  // The counts are those of the lists handed in. Each `testID` is also the React key of its box,
  // so no two may be alike; the same goes for the chips.
  const figures = [
    {
      testID: 'consumer-discover-support-meta',
      count: campaigns.length,
      label: t('discover.hotCampaigns'),
    },
    {
      testID: 'consumer-discover-status-strip',
      count: merchants.length,
      label: t('discover.nearbyMerchants'),
    },
  ];
  // A hint stands in where a list is empty. An empty name is no reason for it, as `??` gives way
  // only to null and undefined.
  const chips = [
    {
      testID: 'consumer-discover-context-row',
      text: campaigns[0]?.name ?? t('discover.noResultsHint'),
    },
    {
      testID: 'consumer-discover-guidance-row',
      text: merchants[0]?.name ?? t('discover.noMerchantsHint'),
    },
  ];
  // Three cases come out of the two flags. A load that went well shows the figures, zeros
  // included. A failed one with 3 campaigns and 0 merchants has a sum above 0, so it shows 3 and
  // 0, the first campaign's name, the hint for merchants and the warning. A failed one with two
  // empty lists shows the warning alone, since its zeros would pass for an answer.
  return (
    <View testID="consumer-discover-hero" style={styles.hero}>
      <View style={styles.line}>
        <View style={styles.texts}>
          <AppText preset="caption" style={styles.eyebrow}>
            {t('discover.eyebrow')}
          </AppText>
          <AppText role="heading" preset="title2">
            {t('discover.heroTitle')}
          </AppText>
          <AppText preset="subhead" style={styles.muted}>
            {t('discover.heroCopy')}
          </AppText>
        </View>
        <AppIcon name="discover" size={32} color={colors.accentText} />
      </View>
      {isKnown && (
        <>
          <View style={styles.line}>
            {figures.map(({ testID, count, label }) => (
              <View key={testID} testID={testID} style={styles.figure}>
                <AppText preset="title3">{count}</AppText>
                <AppText preset="caption" style={styles.muted}>
                  {label}
                </AppText>
              </View>
            ))}
          </View>
          {chips.map(({ testID, text }) => (
            <AppText
              key={testID}
              testID={testID}
              preset="footnote"
              numberOfLines={1}
              style={styles.chip}
            >
              {text}
            </AppText>
          ))}
        </>
      )}
      {hasFailed && (
        <View testID="consumer-discover-feedback-card" role="alert" style={styles.feedback}>
          <AppIcon name="close-circle" size={18} color={colors.dangerText} />
          <View style={styles.texts}>
            <AppText preset="headline">{t('discover.title')}</AppText>
            <AppText preset="footnote">{t('discover.loadFailedHint')}</AppText>
          </View>
        </View>
      )}
    </View>
  );
}

/**
 * Both figures have `flex: 1` and so share the line equally, however long their labels are. The
 * chips are texts with a background, which iOS cuts to the rounded corners only with `overflow:
 * 'hidden'`.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  hero: {
    gap: spacing.md,
    padding: spacing.xl,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  line: { flexDirection: 'row', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xs },
  eyebrow: { color: colors.accentText, fontWeight: '600' },
  muted: { color: colors.textMuted },
  figure: {
    flex: 1,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surfaceMuted,
  },
  chip: {
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.pill,
    overflow: 'hidden',
    color: colors.textMuted,
    backgroundColor: colors.surfaceMuted,
  },
  feedback: {
    flexDirection: 'row',
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.dangerSoft,
  },
}));
