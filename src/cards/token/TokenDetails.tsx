/*
 * Draws the page's list of facts about a Token as label and value rows, followed by the merchant
 * terms. The card and the caller's `now` go through the helpers of tokenRules and lockedUntil, and
 * their answers decide which rows appear: those for remaining uses, bonus and unlock date drop out
 * where there is nothing to say. Plain facts pass through `Detail`, which places each value beside
 * or below its label. The component and `Detail` both ask `useIsCrowded`, so the width reckoned
 * for the balance matches the layout it lands in.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { calculateWholeUsageCount } from '@/i18n/amounts';
import { formatFullDate } from '@/i18n/dates';
import { openRoute } from '@/platform/navigation';
import type { ConsumerAssetDetail } from '@/services/api/types';
import { lockedUntil } from '@/tokens/lockedUntil';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { useAppViewport } from '@/ui/AppWindow';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';
import { useFitFontSize } from '@/ui/useFitFontSize';
import { useIsCrowded } from '@/ui/useIsCrowded';

import {
  bonusRate,
  cardHasExpired,
  dayOf,
  descriptionOf,
  expiresAtOf,
  hasBalance,
} from './tokenRules';

/** How much of the window's width a balance has for itself, beside the longest label or below its own. */
const BALANCE_SHARE = { besideLabel: 0.4, belowLabel: 0.8 };

/**
 * `now` comes from the caller, so expiry and lock are judged at one and the same moment within a
 * render. `canPay` alone decides whether the payment row is shown; expiry is asked about
 * separately, when it is pressed.
 */
type Props = { card: ConsumerAssetDetail; now: number; canPay: boolean };

/** What there is to know of a Token, label by label. */
export function TokenDetails({ card, now, canPay }: Props) {
  const { t, i18n } = useTranslation();
  const { colors, typography } = useTheme();
  const { width } = useAppViewport();
  const fitFontSize = useFitFontSize();
  const isCrowded = useIsCrowded();
  // The share follows the layout that `Detail` will choose. In a window 400 wide, the balance gets
  // 400 × 0.4 = 160 beside its label, or 400 × 0.8 = 320 below it.
  const balanceWidth = width * BALANCE_SHARE[isCrowded ? 'belowLabel' : 'besideLabel'];
  const styles = useStyles();
  // Only an explicit `false` in `transferable` reads as "no" further down; a card that leaves the
  // field out is shown as transferable.
  const { tokenType, name, balance, transferable } = card;
  // `undefined` means that there is no count to show and hides the row. A count of 0 is a real
  // answer and keeps it, hence the comparison with `undefined` below instead of a plain truth
  // test.
  const uses = calculateWholeUsageCount(balance, card.usagePrice);
  // Treated like `uses`: only `undefined` removes the bonus row, so a rate of 0 would still be
  // printed.
  const rate = bonusRate(card);
  const expiresAt = expiresAtOf(card);
  const isExpired = cardHasExpired(card, now);
  // An expired card gets no unlock row, whatever `lockedUntil` would say: the date on which it
  // opens no longer matters.
  const opensAt = isExpired ? null : lockedUntil(card, now);
  return (
    <View testID="card-token-info">
      <View style={styles.block}>
        <Detail label={t('card.tokenType')} isFirst>
          {t(`cardType.${tokenType}`, { defaultValue: tokenType })}
        </Detail>
        <Detail label={t('card.tokenName')}>{name}</Detail>
        <Detail label={t('card.myBalance')}>
          <AppText
            preset="title2"
            style={[
              styles.balance,
              hasBalance(card) ? styles.filled : styles.muted,
              { fontSize: fitFontSize(balance, balanceWidth, typography.title2.fontSize) },
            ]}
          >
            {balance}
          </AppText>
        </Detail>
        {uses !== undefined && (
          <Detail label={t('card.remainingUses')}>
            {t('card.remainingUsesValue', { count: uses })}
          </Detail>
        )}
        {rate !== undefined && (
          <Detail label={t('card.balanceBonus')}>
            {`${t('card.dailyBalanceBonus', { rate })}\n${t('card.balanceBonusDescription')}`}
          </Detail>
        )}
        <Detail label={t('card.expiryLabel')}>
          <AppText style={isExpired && styles.expired}>
            {expiresAt === null ? t('card.none') : dayOf(expiresAt)}
          </AppText>
        </Detail>
        <Detail label={t('card.transferable')}>
          {t(transferable === false ? 'card.transferableNo' : 'card.transferableYes')}
        </Detail>
        <Detail label={t('card.remarks')}>{descriptionOf(card) || t('card.none')}</Detail>
        {opensAt !== null && (
          <View style={[styles.row, styles.ruled]}>
            <AppText preset="subhead" style={styles.lineLabel}>
              {t('card.unlocksOn', { date: formatFullDate(opensAt, i18n.language) })}
            </AppText>
            <AppIcon name="lock" size={20} color={colors.textMuted} />
          </View>
        )}
        {canPay && (
          <Pressable
            testID="card-show-payment-qr"
            role="button"
            aria-label={t('card.showPaymentCode')}
            onPress={() => {
              // Checked again at the press and without the `now` of the render, because the row
              // may have been on screen for a while. An expired card makes the press do nothing.
              if (cardHasExpired(card)) return;
              // Only the address travels with the route, not the card or its balance.
              openRoute('/token-payment-qr', { address: card.contractAddress });
            }}
            style={({ pressed }) => [styles.row, styles.ruled, pressed && styles.pressed]}
          >
            <AppText preset="subhead" style={styles.lineLabel}>
              {t('card.paymentQr')}
            </AppText>
            <View style={styles.code}>
              <AppIcon name="qr-code" size={32} color={colors.accentText} />
            </View>
          </Pressable>
        )}
      </View>
      <AppText testID="card-merchant-terms" preset="caption" style={styles.terms}>
        {t('card.merchantTerms')}
      </AppText>
    </View>
  );
}

/**
 * One row of the list. Each row but the first draws the line above itself, so a row that drops out
 * takes its line along and leaves no double one. The children end up inside an `AppText`, so they
 * have to be text: a string, or a nested `AppText` with its own style, as for balance and expiry.
 * The rows with an icon use the row styles directly instead.
 */
function Detail({
  label,
  isFirst,
  children,
}: PropsWithChildren<{ label: string; isFirst?: boolean }>) {
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  return (
    <View style={[isCrowded ? styles.stack : styles.row, !isFirst && styles.ruled]}>
      <AppText preset="subhead" style={[styles.label, isCrowded && styles.wideLabel]}>
        {label}
      </AppText>
      <AppText preset="subhead" style={!isCrowded && styles.value}>
        {children}
      </AppText>
    </View>
  );
}

/**
 * In a `row`, the label keeps its size up to 45% of the width and `value` takes what is left;
 * `minWidth: 0` lets a long value shrink and wrap instead of pushing the label out. In a `stack`,
 * `wideLabel` lifts that limit and the value loses its right alignment, so both start at the same
 * edge. `tabular-nums` gives all digits of the balance the same width.
 */
const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  block: {
    paddingHorizontal: spacing.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.lg,
    minHeight: 48,
    paddingVertical: spacing.md,
  },
  stack: { paddingVertical: spacing.md },
  ruled: { borderTopWidth: hairline, borderTopColor: colors.border },
  label: { flexShrink: 0, maxWidth: '45%', color: colors.textMuted },
  wideLabel: { maxWidth: '100%' },
  value: { flex: 1, minWidth: 0, textAlign: 'right' },
  lineLabel: { flex: 1, color: colors.textMuted },
  balance: { fontWeight: '700', fontVariant: ['tabular-nums'] },
  filled: { color: colors.accentText },
  muted: { color: colors.textMuted },
  expired: { color: colors.dangerText },
  code: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    margin: -spacing.sm, // the icon ends where the texts above it do
  },
  pressed: { opacity: 0.6 },
  terms: { marginTop: spacing.sm, paddingHorizontal: spacing.lg, color: colors.textMuted },
}));
