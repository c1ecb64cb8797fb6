/*
 * Draws a Token as a card and opens a preview of that drawing when it is pressed. The `drawing`
 * ref ties the two together: it points at the card's view, and `useCardPreview` works from it to
 * supply what `PicturePreview` shows. Whatever is placed inside that view therefore belongs to the
 * picture, while the rounded frame and its pressed look stay outside. `Expiry` adds the date at
 * the bottom, worded by whether it has passed at the caller's `now`.
 */
import { useRef } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatFullDate } from '@/i18n/dates';
import type { ConsumerAssetDetail } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { PicturePreview } from '@/ui/media/PicturePreview';
import { themedStyles, useTheme } from '@/ui/theme';
import { TokenCoverPattern } from '@/ui/TokenCoverPattern';

import { cardHasExpired, descriptionOf, expiresAtOf } from './tokenRules';
import { useCardPreview } from './useCardPreview';

/** A Token without pictures is drawn as a card, which can be looked at, saved and printed like one. */
export function TokenHero({ card, now }: { card: ConsumerAssetDetail; now: number }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The view it points at is marked `collapsable={false}`, since Android may otherwise flatten a
  // view that only does layout and leave nothing native to refer to.
  const drawing = useRef<View>(null);
  const preview = useCardPreview(drawing);
  const { name, tokenType, merchant } = card;
  // Without a description the text is left out altogether, so the card's `gap` isn't spent on an
  // empty line.
  const description = descriptionOf(card);
  return (
    <>
      <Pressable
        testID="consumer-card-detail-hero"
        role="button"
        aria-label={t('media.viewImage')}
        onPress={preview.open}
        style={({ pressed }) => [styles.frame, pressed && styles.pressed]}
      >
        <View ref={drawing} collapsable={false} style={styles.card}>
          <TokenCoverPattern />
          <View style={styles.top}>
            <AppText preset="footnote" numberOfLines={1} style={styles.issuer}>
              {merchant.name}
            </AppText>
            <AppText preset="footnote">
              {t(`cardType.${tokenType}`, { defaultValue: tokenType })}
            </AppText>
          </View>
          <AppText testID="consumer-card-detail-name" preset="title2" numberOfLines={3}>
            {name}
          </AppText>
          {description ? (
            <AppText preset="subhead" numberOfLines={2}>
              {description}
            </AppText>
          ) : null}
          <Expiry card={card} now={now} />
        </View>
      </Pressable>
      <PicturePreview preview={preview.shown} onClose={preview.close} />
    </>
  );
}

/**
 * A Token that never expires gets no line at all. For the others, the same `isExpired` picks both
 * the wording and the badge colours, so the two can't contradict each other.
 */
function Expiry({ card, now }: { card: ConsumerAssetDetail; now: number }) {
  const { t, i18n } = useTranslation();
  const { tag } = useTheme();
  const styles = useStyles();
  const expiresAt = expiresAtOf(card);
  if (expiresAt === null) return null;
  const isExpired = cardHasExpired(card, now);
  const date = formatFullDate(expiresAt, i18n.language);
  // `false` for anything but a coupon, and the styles that depend on it then fall away, leaving
  // plain text in the same place. A coupon still valid takes the `warning` colours, an expired one
  // the `danger` colours.
  const badge = card.tokenType === 'COUPON' && tag[isExpired ? 'danger' : 'warning'];
  return (
    <View
      style={[
        styles.expiry,
        badge && [styles.badge, { backgroundColor: badge.bg, borderColor: badge.border }],
      ]}
    >
      <AppText preset="footnote" style={badge && { color: badge.text }}>
        {t(isExpired ? 'card.expiredOn' : 'card.validUntil', { date })}
      </AppText>
    </View>
  );
}

/**
 * The card is at least 168 high and grows with its texts. `marginTop: 'auto'` gives the spare
 * height to the space above the expiry, which keeps it at the bottom when the name is short.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  // Rounds the card from outside: its picture has corners.
  frame: { overflow: 'hidden', borderRadius: radius.xl },
  pressed: { opacity: 0.9 },
  card: {
    minHeight: 168,
    gap: spacing.sm,
    padding: 18,
    overflow: 'hidden',
    backgroundColor: colors.accentSoft,
  },
  top: { flexDirection: 'row', gap: spacing.md, marginBottom: spacing.md },
  issuer: { flex: 1, fontWeight: '700' },
  expiry: { alignSelf: 'flex-end', marginTop: 'auto' },
  badge: {
    paddingHorizontal: spacing.sm,
    paddingVertical: 3,
    borderRadius: radius.sm,
    borderWidth: 1,
  },
}));
