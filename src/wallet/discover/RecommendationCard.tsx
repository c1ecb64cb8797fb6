/*
 * Draws a recommended token as a card with two separate press targets: the card as a whole and, on
 * top of it, the merchant's avatar. The texts come from the token where there is one and otherwise
 * from the airdrop. Touches are sorted out by layering and pointerEvents, so the order of the
 * children and the styles at the end belong together.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { RecommendationItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { LIST_METRICS } from '@/ui/listStyles';
import { TOKEN_ARTWORK_FRAME } from '@/ui/media/frames';
import { useNameLetters } from '@/ui/nameLetters';
import { themedStyles } from '@/ui/theme';

import { NoPicture } from '../popular/NoPicture';
import { openRecommendation } from '../popular/openRecommendation';
import { recommendationImageUrl, recommendationKey } from '../popular/recommendations';
import { TokenArtwork } from '../TokenArtwork';

/** Opens the Token wherever it is pressed, but for the merchant's picture, which opens the merchant. */
export function RecommendationCard({ item }: { item: RecommendationItem }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { initialsFor } = useNameLetters();
  const { merchant, token, airdrop } = item;
  const key = recommendationKey(item);
  const url = recommendationImageUrl(item);
  // Token and airdrop may both be missing. The type is then undefined, its translation key finds
  // nothing and the default '' leaves the line blank.
  const tokenType = token?.tokenType ?? airdrop?.tokenType;
  const name = token?.name ?? airdrop?.tokenName ?? '';
  const type = t(`cardType.${tokenType}`, { defaultValue: tokenType ?? '' });
  // Built once because it is used in two places: inside a Pressable when there is a merchant, or
  // in a plain View that lets touches through when there is none, with "?" passed on as the name
  // for the initials.
  const avatar = (
    <Avatar
      label={initialsFor(merchant?.name ?? '?')}
      imageUrl={merchant?.logoUrl}
      size={LIST_METRICS.avatarSize}
    />
  );

  // The press area comes first and is positioned absolutely, so the picture and the texts are
  // painted over it. It alone speaks for the card to screen readers, joining name, merchant and
  // type without the empty ones; the parts drawn over it are aria-hidden to avoid hearing them
  // twice.
  return (
    <View style={styles.card}>
      <Pressable
        testID={`discover-recommendation-${key}`}
        role="button"
        aria-label={[name, merchant?.name, type].filter(Boolean).join(', ')}
        onPress={() => openRecommendation(item)}
        style={({ pressed }) => [styles.pressArea, pressed && styles.pressed]}
      />
      <View aria-hidden style={styles.untouched}>
        {url ? (
          <TokenArtwork url={url} testID={`discover-image-${key}`} fallback={<NoPicture />} />
        ) : (
          <NoPicture />
        )}
      </View>
      <View style={styles.row}>
        {merchant ? (
          <Pressable
            testID={`discover-issuer-${merchant.id}`}
            role="button"
            aria-label={merchant.name}
            onPress={() => openRoute('/merchant-detail', { id: merchant.id })}
          >
            {avatar}
          </Pressable>
        ) : (
          <View style={styles.untouched}>{avatar}</View>
        )}
        <View aria-hidden style={[styles.texts, styles.untouched]}>
          <AppText preset="headline" numberOfLines={1}>
            {name}
          </AppText>
          <AppText preset="footnote" numberOfLines={1} style={styles.muted}>
            {merchant?.name}
          </AppText>
          <AppText preset="caption" numberOfLines={1} style={styles.muted}>
            {type}
          </AppText>
        </View>
      </View>
    </View>
  );
}

/**
 * With pointerEvents 'none' a touch falls through to the press area beneath. The row needs
 * 'box-none' instead: it ignores touches itself but still lets the avatar inside receive them. The
 * shared frame is spread first, so the margin and padding given here win over its own.
 */
const useStyles = themedStyles(({ colors, palette, radius, spacing }) => ({
  card: {
    ...TOKEN_ARTWORK_FRAME,
    marginBottom: spacing.lg,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
  },
  pressArea: { position: 'absolute', inset: 0, borderRadius: radius.sm },
  pressed: { backgroundColor: palette.bgSubtle },
  untouched: { pointerEvents: 'none' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: LIST_METRICS.gap,
    paddingVertical: spacing.md,
    pointerEvents: 'box-none',
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  muted: { color: colors.textMuted },
}));
