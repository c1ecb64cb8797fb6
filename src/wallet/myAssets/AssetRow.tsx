/*
 * Draws one Token as a pressable row that opens its card detail: artwork, kind and name, issuer,
 * earnings or uses left, expiry and balance. The row holds no state of its own; it is derived from
 * the asset, the window and the theme. Where space is tight, the balance moves to a line of its
 * own below the texts. A helper picks the one line about interest or remaining uses, or draws
 * nothing.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { cardArtworkImages } from '@/tokens/tokenImages';
import { useTranslation } from '@/i18n';
import { calculateWholeUsageCount } from '@/i18n/amounts';
import { openRoute } from '@/platform/navigation';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { useAppViewport } from '@/ui/AppWindow';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles, useTheme } from '@/ui/theme';
import { useFitFontSize } from '@/ui/useFitFontSize';
import { useIsCrowded } from '@/ui/useIsCrowded';
import { ValidUntil } from '@/ui/ValidUntil';

import { TokenArtwork } from '../TokenArtwork';
import type { AssetRow as Asset } from './favoriteTokens';

/**
 * Kinds that aren't listed, such as MEMBERSHIP, get the 'card' icon. The icon is drawn only under
 * an issuer.
 */
const typeIcons: Partial<Record<string, AppIconName>> = {
  STORED_VALUE: 'wallet',
  GIFT_CARD: 'gift',
  COUPON: 'tag',
  TICKET: 'ticket',
};

type Props = {
  asset: Asset;
  /** Under its issuer's name a Token shows its kind, elsewhere the issuer's name. */
  isUnderIssuer?: boolean;
  hasSeparator?: boolean;
};

/** A Token of My Assets. */
export const AssetRow = memo(function AssetRow({ asset, isUnderIssuer, hasSeparator }: Props) {
  const { t } = useTranslation();
  const { colors, typography } = useTheme();
  const styles = useStyles();
  const fitFontSize = useFitFontSize();
  // Switches several things together: the line wraps, the name may take 4 lines instead of 2, and
  // the balance is fitted to the full width instead of 0.4 of it. In a window of 390 with a
  // padding of 16, that is 358 instead of about 143.
  const isCrowded = useIsCrowded();
  const { token, merchant, balance } = asset;
  // Half an amount would be another one, so it gets smaller instead.
  const balanceWidth =
    (isCrowded ? 1 : 0.4) * (useAppViewport().width - 2 * LIST_METRICS.horizontalPadding);
  const { contractAddress: address, tokenType } = token;
  // Colors only the kind, not the name that follows it.
  const isMerchantColored = tokenType === 'STORED_VALUE' || tokenType === 'MEMBERSHIP';

  // The test ids depend on the place, too: the row has one only outside an issuer's group, the
  // expiry only inside it.
  return (
    <Pressable
      testID={isUnderIssuer ? undefined : `flat-token-${address}`}
      role="button"
      onPress={() => openRoute('/card-detail', { address })}
      style={({ pressed }) => [
        styles.row,
        hasSeparator && styles.separated,
        pressed && styles.pressed,
      ]}
    >
      <TokenArtwork url={cardArtworkImages(token)[0]} testID={`wallet-card-image-${address}`} />
      <View style={[styles.line, isCrowded && styles.wrapped]}>
        {isUnderIssuer && (
          <AppIcon name={typeIcons[tokenType] ?? 'card'} size={16} color={colors.textMuted} />
        )}
        <View style={[styles.texts, isCrowded && styles.wide]}>
          <AppText preset="callout" numberOfLines={isCrowded ? 4 : 2} style={styles.name}>
            <AppText style={isMerchantColored && styles.merchantColored}>
              {t(`cardType.${tokenType}`, { defaultValue: tokenType })}
            </AppText>
            {` · ${token.name || token.symbol}`}
          </AppText>
          {!isUnderIssuer && (
            <AppText preset="footnote" numberOfLines={1} style={styles.detail}>
              {merchant.name}
            </AppText>
          )}
          <Earnings asset={asset} />
          <ValidUntil
            expiryTime={token.expiryTime}
            testID={isUnderIssuer ? `wallet-asset-expiry-${address}` : undefined}
          />
        </View>
        <AppText
          preset="headline"
          numberOfLines={1}
          adjustsFontSizeToFit
          minimumFontScale={0.8}
          style={[
            styles.balance,
            isCrowded && styles.ownLine,
            { fontSize: fitFontSize(balance, balanceWidth, typography.headline.fontSize) },
          ]}
        >
          {balance}
        </AppText>
      </View>
    </Pressable>
  );
});

/** What the Token has earned, or how often it can still be used. */
function Earnings({ asset: { token, balance, cumulativeInterest } }: { asset: Asset }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { interestEnabled, annualRateBps, usagePrice } = token;
  // Undefined means that there is no count to show, while 0 is a count and is shown.
  const uses = calculateWholeUsageCount(balance, usagePrice);
  let text: string | undefined;
  // Interest comes first: a Token with both a rate and a usage price shows only its interest. The
  // rate is in hundredths of a percent, so 425 is shown as 4.25%. An interest that is null or
  // undefined is shown as 0.
  if (interestEnabled && typeof annualRateBps === 'number') {
    const rate = `${t('card.annualRate')} ${annualRateBps / 100}%`;
    text = `${rate} · ${t('card.currentInterest')} ${cumulativeInterest ?? '0'}`;
  } else if (uses !== undefined) {
    text = t('card.remainingUsesShort', { count: uses });
  }
  return text ? (
    <AppText preset="caption" style={styles.detail}>
      {text}
    </AppText>
  ) : null;
}

/**
 * When crowded, the texts claim at least 80% and the balance the full width, which forces it onto
 * the next line. ownLine has to come after balance in the style list, or the limit of 45% would
 * still hold.
 */
const useStyles = themedStyles(({ colors, palette, spacing, hairline }) => ({
  row: {
    gap: spacing.md,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingVertical: LIST_METRICS.tokenVerticalPadding,
  },
  separated: { borderBottomWidth: hairline, borderBottomColor: palette.separator },
  pressed: { backgroundColor: palette.bgSubtle },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  wrapped: { flexWrap: 'wrap', rowGap: 0 },
  texts: { flex: 1, minWidth: 0, gap: 4 },
  wide: { minWidth: '80%' }, // the balance goes below
  name: { fontWeight: '500' },
  merchantColored: { color: colors.merchantNameText },
  detail: { color: colors.textMuted },
  balance: {
    maxWidth: '45%',
    textAlign: 'right',
    fontVariant: ['tabular-nums'],
  },
  ownLine: { width: '100%', maxWidth: '100%' },
}));
