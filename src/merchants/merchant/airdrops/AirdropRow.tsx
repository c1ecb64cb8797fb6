/*
 * Draws one airdrop as a framed card with its time, picture, name, amount and expiry, and the
 * claim footer beneath. What the airdrop leaves undefined, picture and expiry time, is filled in
 * from the listed Token. The card is built in layers: an empty button fills the frame, the content
 * above it lets touches through, and the footer takes its own.
 */
import { memo, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatConversationTime } from '@/i18n/dates';
import { useClock } from '@/loading/useClock';
import type { MerchantAirdrop, TokenBalance } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';
import { TOKEN_ARTWORK_FRAME, TOKEN_ARTWORK_RATIO } from '@/ui/media/frames';
import { themedStyles } from '@/ui/theme';
import { ValidUntil } from '@/ui/ValidUntil';

import { AirdropFooter, type ClaimProps } from './AirdropFooter';

type Props = ClaimProps & {
  /** The Token as the merchant lists it, for what the airdrop leaves out. */
  token?: TokenBalance['token'];
  /**
   * Called with the airdrop as the row was given it, and not at all while the airdrop has no Token
   * address.
   */
  onOpen: (airdrop: MerchantAirdrop) => void;
};

/**
 * Lets through plain decimal figures alone: '12' and '12.5' are drawn, while '.5', '-1', '1e3', an
 * empty string, null or a real number leave the amount out.
 */
const isAmount = (amount: unknown): amount is string =>
  typeof amount === 'string' && /^[0-9]+(?:\.[0-9]+)?$/.test(amount);

/** An airdrop of the merchant. A tap opens its Token, a tap on the button claims it. */
export const AirdropRow = memo(function AirdropRow({ token, onOpen, ...claim }: Props) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const now = useClock([]);
  // Held in state because the button is an empty sibling of the content: its own pressed style
  // couldn't dim the whole frame.
  const [isPressed, setPressed] = useState(false);
  // The rest props are just what AirdropFooter needs, so they stay together and are spread into it
  // below.
  const { airdrop } = claim;
  const { id, tokenAddress, tokenName, title, amountPerRecipient, createdAt } = airdrop;
  // Either a style or false, which React Native ignores in a style list. It dims title and amount
  // but not the picture or the time.
  const faded = airdrop.myStatus === 'EXPIRED' && styles.faded;
  // Null says that there is none; only what isn't said at all is the Token's.
  const { tokenImageUrl: imageUrl = token?.imageUrl, tokenExpiryTime = token?.expiryTime } =
    airdrop;

  // The order of the children is the order of the layers. The button must come first, or it would
  // cover the footer and swallow the taps meant for claiming.
  return (
    <View style={[TOKEN_ARTWORK_FRAME, isPressed && styles.pressed]}>
      {/* Lies below all the rest, as the claim button can't stand inside another button. */}
      <Pressable
        testID={`airdrop-${id}`}
        role="button"
        aria-label={tokenName || title}
        disabled={!tokenAddress}
        onPress={() => onOpen(airdrop)}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.content}>
        <View style={styles.line}>
          <AppText preset="footnote" style={styles.kind}>
            {t('issuer.tab_airdrop')}
          </AppText>
          <AppText preset="caption" style={styles.muted}>
            {formatConversationTime(new Date(createdAt).getTime(), now, i18n.language, t)}
          </AppText>
        </View>
        <View testID={`airdrop-media-${id}`}>
          {imageUrl ? (
            <Image
              testID={`airdrop-image-${id}`}
              source={imageUrl}
              contentFit="cover"
              style={styles.picture}
            />
          ) : null}
        </View>
        <View style={styles.line}>
          <AppText
            testID={`airdrop-detail-${id}`}
            preset="headline"
            numberOfLines={1}
            style={[styles.title, faded]}
          >
            {tokenName || title}
          </AppText>
          {isAmount(amountPerRecipient) && (
            <AppText testID={`airdrop-amount-${id}`} preset="headline" style={faded}>
              {amountPerRecipient}
            </AppText>
          )}
        </View>
        <ValidUntil
          expiryTime={tokenExpiryTime}
          testID={`airdrop-expiry-row-${id}`}
          badgeTestID={`airdrop-limited-${id}`}
          dateTestID={`airdrop-expiry-${id}`}
        />
      </View>
      <AirdropFooter {...claim} />
    </View>
  );
});

/**
 * The pointerEvents of content is what lets a tap on picture or text reach the button beneath.
 * Without it the content would take those touches and the row would open at its bare edges alone.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  pressed: { opacity: 0.82 },
  content: { gap: spacing.sm, marginBottom: spacing.sm, pointerEvents: 'none' },
  line: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    gap: spacing.md,
  },
  kind: { fontWeight: '600' },
  muted: { color: colors.textMuted },
  picture: {
    width: '100%',
    aspectRatio: TOKEN_ARTWORK_RATIO,
    borderRadius: radius.md,
    backgroundColor: colors.surfaceMuted,
  },
  title: { flex: 1 },
  faded: { opacity: 0.45 },
}));
