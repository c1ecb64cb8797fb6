/*
 * Draws one campaign as a card that opens its detail page when pressed. The campaign's type picks
 * a label, an icon and the name of a tag, and that name picks the colours from the theme, so the
 * look follows both. The deadline and the start go through one date helper in the user's language.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatLocalizedDate } from '@/i18n/dates';
import { campaignTypeStyle } from '@/merchants/public/campaignTypeStyle';
import { openRoute } from '@/platform/navigation';
import type { Campaign } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

/**
 * Has no year in it, and both dates of the card use it.
 */
const dayAndMonth = { month: '2-digit', day: '2-digit' } as const;

export function CampaignCard({ campaign }: { campaign: Campaign }) {
  const { t, i18n } = useTranslation();
  const { colors, tag } = useTheme();
  const styles = useStyles();
  // `merchant` may be absent: the line for its name is then drawn without text, and the card still
  // opens, as that takes only the id.
  const { id, type, name, merchant, description } = campaign;
  const { labelKey, icon, tag: tagName } = campaignTypeStyle(type);
  // Its `bg` fills the whole card, while its `text` colours just the icon and the label in the
  // tag. The other small texts keep the muted colour of the theme.
  const look = tag[tagName];
  // Bound to the current language on each render, so a change of language changes the dates
  // together with the texts.
  const date = (time: string) => formatLocalizedDate(time, i18n.language, dayAndMonth);
  return (
    <Pressable
      testID={`consumer-discover-campaign-card-${id}`}
      role="button"
      onPress={() => openRoute('/campaign-detail', { id })}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: look.bg },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.line, styles.wrapping]}>
        <View style={styles.tag}>
          <AppIcon name={icon} size={14} color={look.text} />
          <AppText preset="caption" style={[styles.label, { color: look.text }]}>
            {t(labelKey)}
          </AppText>
        </View>
        <AppText preset="caption" style={styles.muted}>
          {t('discover.deadline', { date: date(campaign.endTime) })}
        </AppText>
      </View>
      <AppText preset="headline" numberOfLines={2}>
        {name}
      </AppText>
      <AppText preset="footnote" style={styles.muted}>
        {merchant?.name}
      </AppText>
      <View style={styles.description}>
        <AppText preset="footnote" numberOfLines={2} style={styles.muted}>
          {description}
        </AppText>
      </View>
      <View style={styles.line}>
        <View style={styles.start}>
          <AppIcon name="calendar" size={14} color={colors.textMuted} />
          <AppText preset="caption" style={styles.muted}>
            {date(campaign.startTime)}
          </AppText>
        </View>
        <AppIcon name="arrow-right" size={14} color={colors.textMuted} />
      </View>
    </Pressable>
  );
}

/**
 * The width is fixed but the height is not. Where a card is stretched beyond its content, the
 * description's box takes up the spare height and the line with the start date stays at the
 * bottom. In the tag, both the box and the label may shrink, so a long label wraps instead of
 * pushing past the card's edge.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: { width: 260, gap: spacing.sm, padding: spacing.lg, borderRadius: radius.lg },
  pressed: { opacity: 0.7 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.sm,
  },
  wrapping: { flexWrap: 'wrap' }, // a long kind has a line of its own
  tag: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderRadius: radius.pill,
    backgroundColor: colors.surfaceMuted,
  },
  label: { flexShrink: 1 },
  start: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  muted: { color: colors.textMuted },
  description: { flexGrow: 1 }, // a text that grows would show more than its lines
}));
