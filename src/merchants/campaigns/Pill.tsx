/*
 * Draws small rounded labels for campaigns. Pill takes its colours from a tag of the theme or
 * falls back to grey, and CampaignTypePill turns a campaign's type into such a look and a
 * translated label.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { type Theme, themedStyles, useTheme } from '@/ui/theme';

import { campaignTypeStyle } from '../public/campaignTypeStyle';

type Props = {
  /** Grey without one. */
  tag?: keyof Theme['tag'];
  icon?: AppIconName;
  /**
   * The dot and the icon don't exclude each other; with both set, the icon comes first.
   */
  hasDot?: boolean;
  label: string;
};

/** A word about a campaign, in a colour that says the same. */
export function Pill({ tag: tagName, icon, hasDot, label }: Props) {
  const { colors, tag } = useTheme();
  const styles = useStyles();
  // The grey look has the same three fields as a theme tag, so the drawing below needn't know
  // which it got. Its border is transparent instead of missing, which keeps both kinds equally
  // large.
  const look = tagName
    ? tag[tagName]
    : { bg: colors.surfaceMuted, border: 'transparent', text: colors.textMuted };
  return (
    <View style={[styles.pill, { backgroundColor: look.bg, borderColor: look.border }]}>
      {icon && <AppIcon name={icon} size={14} color={look.text} />}
      {hasDot && <View style={[styles.dot, { backgroundColor: look.text }]} />}
      <AppText preset="caption" style={[styles.label, { color: look.text }]}>
        {label}
      </AppText>
    </View>
  );
}

export function CampaignTypePill({ type }: { type: string }) {
  const { t } = useTranslation();
  // The label key is taken out because Pill expects finished words; the rest is passed on as
  // props.
  const { labelKey, ...look } = campaignTypeStyle(type);
  return <Pill {...look} label={t(labelKey)} />;
}

const useStyles = themedStyles(({ radius, spacing, hairline }) => ({
  pill: {
    flexShrink: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderWidth: hairline,
    borderRadius: radius.pill,
  },
  dot: { width: 6, height: 6, borderRadius: 3 },
  label: { fontWeight: '600' },
}));
