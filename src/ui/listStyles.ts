/*
 * Turns a theme into plain style objects for list rows, payment pages and a small badge. Colours,
 * corners and type sizes come from the theme handed in, while shared distances come from the two
 * constant tables, so a new theme changes the look but not the spacing. Nothing is kept between
 * calls: the same theme gives equal styles in new objects.
 */
import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';

import type { Theme } from './theme';

/**
 * The numbers belong together: an avatar of 48 with a padding of 16 above and below makes 80, the
 * same as minRowHeight. With tokenVerticalPadding the sum is only 48 + 28 = 76, so there the
 * minimum height decides.
 */
export const LIST_METRICS = {
  horizontalPadding: 20,
  verticalPadding: 16,
  avatarSize: 48,
  gap: 12,
  minRowHeight: 80,
  tokenVerticalPadding: 14,
} as const;

/**
 * The same object under a second name, so a changed number shows under both.
 */
export { LIST_METRICS as WALLET_LIST };

/**
 * The side padding is read from LIST_METRICS, so lists and detail pages keep one edge, now 20. It
 * is read while the module loads, so this table has to stand below the other.
 */
export const DETAIL_METRICS = {
  horizontalPadding: LIST_METRICS.horizontalPadding,
  contentTop: 16,
  contentPadding: 16,
  blockGap: 12,
  textGap: 4,
  sectionGap: 24,
} as const;

/**
 * Used with `satisfies`: it checks each entry as a style, yet the result keeps its own keys, so a
 * misspelt style name is a type error.
 */
type Styles = Record<string, ViewStyle | TextStyle>;

// Each of these makes the styles of one theme: `const useStyles = themedStyles(listStyles)`.

/** Plain rows of a list. */
export const listStyles = ({ palette }: Theme) =>
  ({
    item: {
      paddingVertical: LIST_METRICS.verticalPadding,
      paddingHorizontal: LIST_METRICS.horizontalPadding,
      backgroundColor: 'transparent',
      borderRadius: 0,
      borderWidth: 0,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: palette.separator,
    },
    pressed: { backgroundColor: palette.bgSubtle },
  }) satisfies Styles;

/** Pages on which something is paid, and the details of a payment. */
export const detailStyles = ({ colors, palette, radius, typography, hairline }: Theme) =>
  ({
    paymentPanel: {
      marginTop: DETAIL_METRICS.sectionGap,
      backgroundColor: colors.surface,
      borderRadius: radius.lg,
      overflow: 'hidden',
    },
    cardRow: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: DETAIL_METRICS.blockGap,
      padding: DETAIL_METRICS.contentPadding,
      backgroundColor: colors.surface,
      borderRadius: 0,
      borderBottomWidth: hairline,
      borderBottomColor: palette.separator,
    },
    amountBlock: {
      paddingHorizontal: DETAIL_METRICS.contentPadding,
      paddingVertical: DETAIL_METRICS.sectionGap,
      gap: 8,
    },
    amountLabel: { ...typography.footnote, color: colors.textMuted, textAlign: 'center' },
    amountInput: {
      minHeight: 88,
      paddingVertical: 8,
      fontFamily: 'Inter_600SemiBold',
      fontSize: 52,
      fontVariant: ['tabular-nums'],
      color: colors.text,
      textAlign: 'center',
    },
    ticket: {
      padding: DETAIL_METRICS.contentPadding,
      gap: DETAIL_METRICS.blockGap,
      backgroundColor: colors.surfaceMuted,
      borderRadius: radius.md,
      overflow: 'hidden',
    },
    paymentFooter: {
      paddingHorizontal: DETAIL_METRICS.horizontalPadding,
      paddingTop: 12,
      borderTopWidth: 0,
      backgroundColor: colors.bg,
    },
    paymentButton: {
      width: '100%',
      minHeight: 56,
      paddingHorizontal: 16,
      paddingVertical: 14,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.accent,
      borderRadius: radius.pill,
    },
  }) satisfies Styles;

/** The tag before the date until which a card of limited time is valid. */
export const limitedTimeBadgeStyles = ({ tag, radius, typography }: Theme) =>
  ({
    badge: {
      flexShrink: 0,
      alignSelf: 'center',
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 5,
      paddingVertical: 1,
      backgroundColor: tag.accent.bg,
      borderRadius: radius.sm,
      borderWidth: 1,
      borderColor: tag.accent.border,
    },
    text: {
      fontSize: typography.tiny.fontSize,
      lineHeight: typography.tiny.lineHeight,
      fontWeight: '500',
      color: tag.accent.text,
      includeFontPadding: false,
      textAlignVertical: 'center',
    },
  }) satisfies Styles;
