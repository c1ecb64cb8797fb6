/*
 * Draws the box that shows what an airdrop brings: its time limit, Token symbol and amount. Two
 * touch targets overlap here, one filling the box behind everything else and one around the
 * amount. The order of the children and their pointerEvents decide which of them gets a tap, so a
 * change of layout has to keep both in step.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { formatLocalizedDate } from '@/i18n/dates';
import { systemAlert } from '@/platform/systemAlert';
import type { DropboxItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { limitedTimeBadgeStyles } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';

import { airdropActionStyles } from '../airdropActionStyles';
import type { Expiry } from './dropboxRules';

/**
 * Without onPress the box has no button role and takes no taps, but the amount can still be
 * tapped.
 */
type Props = { item: DropboxItem; expiry: Expiry; onPress?: () => void };

/** What an item brings. A tap opens the Token, a tap on the amount shows it whole. */
export function DropboxToken({ item, expiry, onPress }: Props) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const badge = useBadgeStyles();
  const look = useActionStyles();
  const { expiresAt, tokenSymbol } = item;
  // Two separate states: isDimmed fades the box, symbol, amount and date, while isClaimOver alone
  // changes just the badge and the date.
  const { isDimmed, isClaimOver } = expiry;
  // A missing amount becomes an empty text, which leaves out the amount together with its button.
  const amount = item.amount ? formatStoredCentsAmount(item.amount) : '';
  // Adds to the fading of the box around it: 0.7 times 0.45 leaves about 0.32 of the full
  // strength.
  const faint = isDimmed && styles.faint;

  return (
    <View style={[styles.box, isDimmed && styles.faintBox]}>
      {/* Lies below all the rest, as the amount can't be a button inside another one. */}
      <Pressable
        testID="dropbox-token"
        role={onPress && 'button'}
        aria-label={tokenSymbol}
        disabled={!onPress}
        onPress={onPress}
        style={({ pressed }) => [StyleSheet.absoluteFill, pressed && styles.pressed]}
      />
      {expiresAt && (
        <View style={[styles.line, styles.untouchable]}>
          <View style={[badge.badge, styles.badge, isClaimOver && look.disabled]}>
            <AppText
              style={[badge.text, { color: look.text.color }, isClaimOver && look.disabledText]}
            >
              {t('home.limitedTime')}
            </AppText>
          </View>
          <AppText
            preset="caption"
            style={[styles.date, (isDimmed || isClaimOver) && styles.faint]}
          >
            {t('dropbox.validUntilDate', { date: formatLocalizedDate(expiresAt, i18n.language) })}
          </AppText>
        </View>
      )}
      <View style={styles.line}>
        {/* On a phone a text takes touches whatever its style says; only a view lets them through. */}
        <View style={[styles.symbol, styles.untouchable]}>
          <AppText preset="headline" numberOfLines={2} style={[styles.symbolText, faint]}>
            {tokenSymbol}
          </AppText>
        </View>
        {amount !== '' && (
          <Pressable
            testID="dropbox-amount"
            role="button"
            aria-label={amount}
            onPress={() => systemAlert(tokenSymbol ?? '', amount)}
            style={({ pressed }) => [styles.amount, pressed && styles.pressed]}
          >
            <AppText
              preset="title2"
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.8}
              style={[styles.figure, faint]}
            >
              {amount}
            </AppText>
          </Pressable>
        )}
      </View>
    </View>
  );
}

const useBadgeStyles = themedStyles(limitedTimeBadgeStyles);
/**
 * Lends the badge its text colour, so it matches the action buttons. The disabled text style
 * stands last in the list and replaces that colour once the claim is over.
 */
const useActionStyles = themedStyles(airdropActionStyles);

/**
 * A line lets touches through its gaps but not through its children, hence box-none; untouchable
 * shuts out the children too, and has to stand after line in a style list to win. A tap on the
 * symbol thus reaches the button below, and one on the amount stays there. The amount takes at
 * most 60% of the line, and the symbol's minWidth of 0 lets it shrink beside it.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  box: {
    gap: spacing.xs,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
    overflow: 'hidden',
    backgroundColor: colors.surfaceMuted,
  },
  faintBox: { opacity: 0.7 },
  pressed: { opacity: 0.6 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    pointerEvents: 'box-none',
  },
  untouchable: { pointerEvents: 'none' },
  badge: { backgroundColor: colors.highlight, borderColor: 'transparent' },
  date: { flexShrink: 1, color: colors.textMuted },
  symbol: { flex: 1, minWidth: 0 },
  symbolText: { fontWeight: '700' },
  amount: {
    minHeight: 48,
    maxWidth: '60%',
    justifyContent: 'center',
    paddingLeft: spacing.md,
  },
  figure: { fontWeight: '700', fontVariant: ['tabular-nums'] },
  faint: { opacity: 0.45 },
}));
