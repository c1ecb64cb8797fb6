/*
 * Draws a card with a gradient header, an avatar that overlaps its edge, a name with an optional
 * tag and subtitle, and a footer. The whole card is a single `BubblePress`, so the footer link is
 * just text and has no press of its own. `useIsCrowded` switches the rows of name and footer to
 * columns; the callers supply all texts already translated.
 */
import { View } from 'react-native';

import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { DiagonalGradient } from '@/ui/DiagonalGradient';
import { themedStyles, useTheme } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { BubblePress } from '../BubblePress';

type Props = {
  testID: string;
  /**
   * Also the avatar's label.
   */
  name: string;
  avatarUrl?: string | null;
  /**
   * Only undefined leaves the tag out.
   */
  nameTag?: string;
  /**
   * An empty text counts as none, and the whole row goes with it.
   */
  subtitle?: string;
  /**
   * Shown only beside a subtitle.
   */
  subtitleIcon?: AppIconName;
  footerIcon: AppIconName;
  footerLabel: string;
  /**
   * Given without an arrow, since the card appends "›".
   */
  footerLinkLabel: string;
  onPress: () => void;
  /**
   * Must be passed on for the message's menu to open from here, because the card swallows the
   * press.
   */
  onLongPress?: () => void;
};

/** A business card: of a person or of a merchant. */
export function IdentityCardBubble(props: Props) {
  const { testID, name, avatarUrl, nameTag, subtitle, subtitleIcon, onPress, onLongPress } = props;
  const { colors } = useTheme();
  const styles = useStyles();
  // When crowded, name and subtitle may take two lines instead of one. The footer also drops
  // `footerStart`, whose `flex: 1` pushes the link to the far end and makes sense only in a row.
  const isCrowded = useIsCrowded();
  return (
    <BubblePress testID={testID} onPress={onPress} onLongPress={onLongPress} style={styles.card}>
      <View style={styles.header}>
        <DiagonalGradient width="100%" height={56} from={colors.accentSoft} to={colors.accent} />
        <View style={styles.ring}>
          <Avatar circle size={52} label={name} imageUrl={avatarUrl} />
        </View>
      </View>
      <View style={styles.body}>
        <View style={[styles.row, isCrowded && styles.stacked]}>
          <AppText preset="headline" numberOfLines={isCrowded ? 2 : 1} style={styles.name}>
            {name}
          </AppText>
          {nameTag !== undefined && (
            <AppText preset="meta" numberOfLines={1} style={styles.tag}>
              {nameTag}
            </AppText>
          )}
        </View>
        {subtitle ? (
          <View style={styles.row}>
            {subtitleIcon && <AppIcon name={subtitleIcon} size={12} color={colors.textMuted} />}
            <AppText preset="caption" numberOfLines={isCrowded ? 2 : 1} style={styles.subtitle}>
              {subtitle}
            </AppText>
          </View>
        ) : null}
      </View>
      <View style={[styles.footer, isCrowded && styles.stacked]}>
        <View style={[styles.row, !isCrowded && styles.footerStart]}>
          <AppIcon name={props.footerIcon} size={14} color={colors.textMuted} />
          <AppText preset="caption" numberOfLines={1} style={styles.subtitle}>
            {props.footerLabel}
          </AppText>
        </View>
        <AppText preset="caption" style={styles.footerLink}>
          {`${props.footerLinkLabel} ›`}
        </AppText>
      </View>
    </BubblePress>
  );
}

/**
 * The header's measures depend on each other. The ring starts at 27 and is 58 high, so its middle
 * lies at 27 + 29 = 56, exactly on the lower edge of the gradient. Around the avatar of 52 it
 * leaves a rim of 3 on each side. Whoever changes one of these sizes has to adjust the others, the
 * ring's radius of 29 included. `overflow: 'hidden'` on the card cuts the gradient to the rounded
 * corners.
 */
const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  card: {
    minWidth: 224,
    maxWidth: 260,
    overflow: 'hidden',
    borderRadius: radius.xl,
    borderWidth: hairline,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  wideCard: { maxWidth: '100%' },
  stacked: { flexDirection: 'column', alignItems: 'flex-start' },
  header: { height: 82 },
  ring: {
    position: 'absolute',
    top: 27,
    left: 14,
    width: 58,
    height: 58,
    borderRadius: 29,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
  },
  body: {
    gap: spacing.xs,
    paddingHorizontal: 14,
    paddingTop: spacing.sm,
    paddingBottom: spacing.md,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  name: { flexShrink: 1, fontWeight: '700' },
  tag: {
    flexShrink: 0,
    overflow: 'hidden',
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing._2xs,
    borderRadius: radius.pill,
    color: colors.accentText,
    backgroundColor: colors.accentSoft,
  },
  subtitle: { flexShrink: 1, color: colors.textMuted },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: 14,
    paddingVertical: spacing.sm,
    borderTopWidth: hairline,
    borderTopColor: colors.border,
  },
  footerStart: { flex: 1 },
  footerLink: { color: colors.accentText },
}));
