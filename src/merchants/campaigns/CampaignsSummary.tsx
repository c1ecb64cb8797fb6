/*
 * Draws the header above the list of joined campaigns: a card with the campaign joined last, three
 * counters and two facts, then a heading for the rows below. Everything is worked out anew at each
 * render from the `joined` array, and nothing is loaded or stored here. The first entry feeds the
 * texts, while the whole array feeds the counters. With an empty array the texts fall back to
 * translated hints and the counters show zero.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatFullDate } from '@/i18n/dates';
import type { CampaignParticipation } from '@/services/api/types';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { Pill } from './Pill';

/** How many campaigns there are of each kind, and the one joined last. */
export function CampaignsSummary({ joined }: { joined: readonly CampaignParticipation[] }) {
  const { t, i18n } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The first entry is taken for the latest, so the caller must pass the list newest first;
  // nothing is sorted here. An empty list gives undefined, which is why each use below has a
  // fallback.
  const [latest] = joined;
  // Counts only the entries that were passed in, so the figure can grow as the list gets longer.
  const activeCount = joined.filter(({ campaign }) => campaign.status === 'ACTIVE').length;
  // This count is independent of the one above: a claimed reward in an active campaign is in both.
  // With three joined, two of them claimed and one active, the counters read 3, 2 and 1, and they
  // need not add up.
  const claimedCount = joined.filter(({ claimed }) => claimed).length;
  // A fragment keeps the card and the section heading side by side without a wrapper, so each sets
  // its own distance from the edge: the card by a margin, the heading by padding.
  return (
    <>
      <View testID="consumer-my-campaigns-hero" style={styles.card}>
        <View style={styles.line}>
          <View style={styles.badge}>
            <AppIcon name="gift" size={20} color={colors.accentText} />
          </View>
          <Pill
            tag={activeCount > 0 ? 'success' : undefined}
            label={t(activeCount > 0 ? 'myCampaigns.active' : 'myCampaigns.ended')}
          />
        </View>
        <View>
          <AppText preset="caption" style={styles.muted}>
            {t('messages.campaigns')}
          </AppText>
          <AppText preset="title3">{latest?.campaign.name ?? t('myCampaigns.noCampaigns')}</AppText>
          <AppText preset="subhead" numberOfLines={2} style={styles.muted}>
            {latest?.campaign.description ?? t('myCampaigns.noCampaignsHint')}
          </AppText>
        </View>
        <View testID="consumer-my-campaigns-overview-card" style={styles.counters}>
          <Counter
            testID="consumer-my-campaigns-status-strip"
            count={joined.length}
            label={t('messages.liveCount', { count: joined.length })}
          />
          <Counter
            testID="consumer-my-campaigns-context-row"
            count={claimedCount}
            label={t('myCampaigns.claimed')}
          />
          <Counter
            testID="consumer-my-campaigns-support-meta"
            count={activeCount}
            label={t('myCampaigns.active')}
          />
        </View>
        <View testID="consumer-my-campaigns-priority-strip" style={styles.facts}>
          <Fact
            testID="consumer-my-campaigns-support-row"
            icon="tag"
            text={latest?.campaign.merchant.name ?? t('myCampaigns.noMerchantYet')}
          />
          <Fact
            testID="consumer-my-campaigns-guidance-row"
            icon="calendar"
            text={
              latest
                ? formatFullDate(latest.createdAt, i18n.language)
                : t('myCampaigns.sectionHint')
            }
          />
        </View>
      </View>
      <View style={styles.section}>
        <AppText role="heading" preset="section">
          {t('messages.campaigns')}
        </AppText>
        <AppText preset="footnote" style={styles.muted}>
          {t('myCampaigns.sectionHint')}
        </AppText>
      </View>
    </>
  );
}

/**
 * In a crowded layout the wide style comes last in the array and overrides the basis that `flex:
 * 1` sets, so that labels get more room.
 */
function Counter({ testID, count, label }: { testID: string; count: number; label: string }) {
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  return (
    <View testID={testID} style={[styles.counter, isCrowded && styles.wideCounter]}>
      <AppText preset="title3" style={styles.figure}>
        {count}
      </AppText>
      <AppText preset="caption" style={styles.muted}>
        {label}
      </AppText>
    </View>
  );
}

/**
 * The text is held to one line. Both the fact and its text may shrink, so a long merchant name is
 * cut short instead of pushing past the edge of the card.
 */
function Fact({ testID, icon, text }: { testID: string; icon: AppIconName; text: string }) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.fact}>
      <AppIcon name={icon} size={14} color={colors.textMuted} />
      <AppText preset="caption" numberOfLines={1} style={styles.factText}>
        {text}
      </AppText>
    </View>
  );
}

/**
 * `flex: 1` starts the counters from zero width, so three share one row equally. With a basis of
 * 40% two take 80% and a third would make 120%, so it wraps and grows over a row of its own. The
 * badge's radius is half its side, which makes it a circle. Tabular figures keep digits equally
 * wide, so a changing count doesn't shift.
 */
const useStyles = themedStyles(({ card, colors, radius, spacing }) => ({
  card: { ...card, gap: spacing.md, marginHorizontal: spacing.lg, padding: spacing.lg },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  badge: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: colors.accentSoft,
  },
  muted: { color: colors.textMuted },
  counters: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  counter: {
    flex: 1,
    padding: spacing.sm,
    borderRadius: radius.md,
    backgroundColor: colors.surfaceMuted,
  },
  wideCounter: { flexBasis: '40%' }, // two in a row
  figure: { fontVariant: ['tabular-nums'] },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  fact: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  factText: { flexShrink: 1, color: colors.textMuted },
  section: { paddingHorizontal: spacing.xl, paddingTop: spacing.xl, paddingBottom: spacing.sm },
}));
