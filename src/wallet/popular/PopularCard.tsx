/*
 * Draws one recommendation as two buttons, one above the other: the head opens the merchant, the
 * body opens the recommendation itself. `PopularCard` hands the same item to both parts, and
 * helpers from `recommendations` pick the key, asset and picture out of it. Merchant, asset and
 * their details may each be missing, so the parts leave out lines or fall back to substitutes
 * rather than fail.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { RecommendationItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { LIST_METRICS } from '@/ui/listStyles';
import { useNameLetters } from '@/ui/nameLetters';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';
import { ValidUntil } from '@/ui/ValidUntil';

import { TokenArtwork } from '../TokenArtwork';

import { NoPicture } from './NoPicture';
import { openRecommendation } from './openRecommendation';
import { recommendationImageUrl, recommendationKey, recommendedAsset } from './recommendations';

/**
 * The card is memoized on these two, so it is drawn again when `item` is a new object, even one
 * with equal contents.
 */
type Props = { item: RecommendationItem; isHeld: boolean };

/** One recommendation of the Popular page: above the merchant, below what it gives. */
export const PopularCard = memo(function PopularCard({ item, isHeld }: Props) {
  const styles = useStyles();
  // An item may carry an airdrop, a token or both. The airdrop's id goes first in the test id, and
  // the token's address serves when there is no airdrop.
  const { airdrop, token } = item;
  return (
    <View testID={`hot-${airdrop?.id ?? token?.contractAddress}`} style={styles.card}>
      <MerchantHead item={item} isHeld={isHeld} />
      <AssetBody item={item} />
    </View>
  );
});

function statusOf({ tags }: RecommendationItem, isHeld: boolean): TextKey | undefined {
  // The order decides, as only one status fits: a held Token tagged "HOT" reads as held, and one
  // tagged both "HOT" and "NEW_MERCHANT" but not held reads as hot. Without a match the result is
  // undefined and the line is left out.
  if (isHeld) return 'home.hotHeldToken';
  if (tags.includes('HOT')) return 'home.hotTagHot';
  return tags.includes('NEW_MERCHANT') ? 'home.hotTagNew' : undefined;
}

function MerchantHead({ item, isHeld }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { initialsFor } = useNameLetters();
  // Without a merchant the button is disabled and the avatar takes its initials from "?". The
  // address is chosen with a ternary because `&&` would pass an empty string on as a bare child of
  // the View, and React Native wants text inside a Text.
  const { merchant } = item;
  // Either undefined or a text key that isn't empty, so a plain `&&` is enough to leave out its
  // line.
  const status = statusOf(item, isHeld);
  return (
    <Pressable
      role="button"
      disabled={!merchant}
      onPress={() => merchant && openRoute('/merchant-detail', { id: merchant.id })}
      style={({ pressed }) => [styles.head, pressed && styles.pressed]}
    >
      <Avatar
        label={initialsFor(merchant?.name ?? '?')}
        imageUrl={merchant?.logoUrl}
        size={LIST_METRICS.avatarSize}
      />
      <View style={styles.texts}>
        <AppText preset="headline" numberOfLines={1}>
          {merchant?.name}
        </AppText>
        {status && (
          <AppText preset="caption" numberOfLines={1} style={styles.status}>
            {t(status)}
          </AppText>
        )}
        {merchant?.address ? (
          <AppText preset="caption" numberOfLines={1} style={styles.address}>
            {merchant.address}
          </AppText>
        ) : null}
      </View>
    </Pressable>
  );
}

function AssetBody({ item }: { item: RecommendationItem }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // In a crowded layout the title row may wrap, and the title's minimum width of 100% pushes it to
  // a line of its own below the tag. Otherwise both share one line and the title takes the rest of
  // the width.
  const isCrowded = useIsCrowded();
  // Shared by all test ids of the body, so that its picture, fallback, expiry and description can
  // be told apart from those of other cards.
  const key = recommendationKey(item);
  // Can be undefined, hence the `?.` below. The tag shows the translation for the token type, or
  // the raw type if there is none; with no asset at all the default is an empty text.
  const asset = recommendedAsset(item);
  return (
    <Pressable
      testID={`hot-open-${key}`}
      role="button"
      onPress={() => openRecommendation(item)}
      style={({ pressed }) => [styles.body, pressed && styles.pressed]}
    >
      <View style={[styles.titleRow, isCrowded && styles.wrapped]}>
        <View style={styles.tag}>
          <AppText preset="caption" style={styles.tagText}>
            {t(`cardType.${asset?.tokenType}`, { defaultValue: asset?.tokenType ?? '' })}
          </AppText>
        </View>
        <AppText
          preset="callout"
          numberOfLines={2}
          style={[styles.title, isCrowded && styles.ownLine]}
        >
          {asset?.name}
        </AppText>
      </View>
      <TokenArtwork
        url={recommendationImageUrl(item)}
        testID={`hot-image-${key}`}
        fallback={<NoPicture testID={`hot-image-fallback-${key}`} />}
      />
      <ValidUntil expiryTime={asset?.expiryTime} testID={`hot-limited-${key}`} />
      {asset?.description ? (
        <AppText
          testID={`hot-description-${key}`}
          preset="footnote"
          numberOfLines={2}
          style={styles.status}
        >
          {asset.description}
        </AppText>
      ) : null}
    </Pressable>
  );
}

/**
 * One set of styles for all three components, so a change can reach further than it seems:
 * `status` also colours the description in the body, and `pressed` tints both buttons.
 */
const useStyles = themedStyles(({ colors, palette, radius, spacing, tag, hairline }) => ({
  card: {
    marginBottom: spacing.md,
    borderBottomWidth: hairline,
    borderBottomColor: palette.separator,
  },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: LIST_METRICS.gap,
    minHeight: LIST_METRICS.minRowHeight,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
  },
  pressed: { backgroundColor: palette.bgSubtle },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  status: { color: colors.textMuted },
  address: { color: colors.textTertiary },
  body: {
    minHeight: minTouchTarget(),
    gap: spacing.md,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingTop: spacing.xs,
    paddingBottom: spacing.lg,
  },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  tag: {
    paddingHorizontal: spacing.sm,
    paddingVertical: 2,
    borderRadius: radius.sm,
    backgroundColor: tag.warning.bg,
  },
  tagText: { color: tag.warning.text },
  title: { flex: 1, minWidth: 0, fontWeight: '500' },
  wrapped: { flexWrap: 'wrap' },
  ownLine: { minWidth: '100%' },
}));
