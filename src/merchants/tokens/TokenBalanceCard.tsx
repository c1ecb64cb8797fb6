/*
 * Draws a Token as a card: type and age, artwork, then name, holding, validity, description and
 * interest. One clock reading, `now`, feeds both the age text and `tokenState`, so they agree
 * within a render. The resulting state picks the looks: an expired Token is faded with a band over
 * its pictures, one not yet active gets a badge, and an active one gets neither. `isHeld` decides
 * how the holding is worded and whether earnings are shown.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatConversationTime } from '@/i18n/dates';
import { useClock } from '@/loading/useClock';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { TOKEN_ARTWORK_FRAME } from '@/ui/media/frames';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';
import { ValidUntil } from '@/ui/ValidUntil';

import { InterestFigures } from './InterestFigures';
import { ARTWORK_BOX, TokenCardArtwork } from './TokenCardArtwork';
import { isHeld, tokenState } from './tokenState';
import type { ListedToken } from './types';

/**
 * The card is memoized, so `onPress` should be the same function between renders; it gets the
 * contract address and can serve every card of a list.
 */
type Props = {
  balance: ListedToken;
  onPress: (contractAddress: string) => void;
  /** Shows all pictures, and neither description nor interest. */
  compact?: boolean;
};

/** A merchant's Token, and how much of it the user holds. */
export const TokenBalanceCard = memo(function TokenBalanceCard({
  balance,
  onPress,
  compact = false,
}: Props) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { token } = balance;
  const isCrowded = useIsCrowded();
  // The clock is given the two moments at which the state can change, in milliseconds. Token times
  // are in seconds, and a missing one becomes 0.
  const now = useClock([inMs(token.expiryTime), inMs(token.unlockTime)]);
  // The states exclude each other, with expiry checked first: a Token that is both expired and
  // still locked gets the band and no badge.
  const state = tokenState(token, now);
  // Put on the heading, the pictures and the content one by one, not on the whole card. Opacity
  // passes down to children, so fading a common parent would fade the expired band as well. For
  // other states this is `false`, which a style list ignores.
  const faded = state === 'expired' && styles.faded;
  // An empty string stands for no description, be it for a compact card, a Token that does not
  // want it shown, or one without text. The check below then draws no text element.
  const description = !compact && token.showDescription ? token.description : '';

  return (
    <Pressable
      role="button"
      onPress={() => onPress(token.contractAddress)}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View testID="token-list-heading" style={[styles.line, styles.heading, faded]}>
        <AppText preset="footnote" style={styles.type}>
          {t(`cardType.${token.tokenType}`, { defaultValue: token.tokenType })}
        </AppText>
        {token.createdAt ? (
          <AppText preset="caption" style={styles.muted}>
            {t('merchantDetail.publishedAt', {
              time: formatConversationTime(
                new Date(token.createdAt).getTime(),
                now,
                i18n.language,
                t,
              ),
            })}
          </AppText>
        ) : null}
      </View>

      <View testID="token-artwork-banner" style={styles.artwork}>
        <View style={[styles.pictures, faded]}>
          <TokenCardArtwork token={token} showAll={compact} />
        </View>
        {state === 'expired' && <ExpiredBand />}
      </View>

      <View style={[styles.content, faded]}>
        {state === 'notYetActive' && (
          <View testID="token-status-inline" style={styles.badge}>
            <AppText preset="meta" style={styles.badgeText}>
              {t('card.notEffectiveBadge')}
            </AppText>
          </View>
        )}
        <View testID="token-title-row" style={!isCrowded && styles.line}>
          <AppText preset="headline" numberOfLines={2} style={!isCrowded && styles.name}>
            {token.name}
          </AppText>
          <Holding balance={balance} />
        </View>
        <ValidUntil testID="token-limited-metadata" expiryTime={token.expiryTime} />
        {description ? (
          <AppText
            testID="token-description"
            preset="footnote"
            numberOfLines={3}
            style={styles.muted}
          >
            {description}
          </AppText>
        ) : null}
        {!compact && token.interestEnabled && (
          <InterestFigures
            testID="token-bottom-stats"
            balance={balance}
            showEarnings={isHeld(balance)}
          />
        )}
      </View>
    </Pressable>
  );
});

/**
 * Token times count seconds, while the clock and dates count milliseconds: 2 becomes 2000, and
 * undefined becomes 0.
 */
const inMs = (seconds = 0) => seconds * 1000;

/** How much the user holds, and how many people hold any. */
function Holding({ balance: held }: { balance: ListedToken }) {
  // The wording follows three cases. An amount above zero is shown as it is; '0.00' and null both
  // say that none is held; undefined leaves that line out, as nothing is known.
  const { t } = useTranslation();
  const styles = useStyles();
  // The same test as in the card, so the name and the holding switch together from sharing a line
  // to standing below each other.
  const isCrowded = useIsCrowded();
  const { balance, holderCount = 0 } = held;
  // With neither a known balance nor any holders, even the empty box would take up space. A null
  // balance passes this check, since it still has a line to show. Example: undefined with 7
  // holders draws only the count, undefined with 0 draws nothing.
  if (balance === undefined && !(holderCount > 0)) return null;
  return (
    <View testID="token-holding" style={!isCrowded && styles.holding}>
      {balance !== undefined && (
        <AppText
          preset="footnote"
          style={[!isCrowded && styles.right, isHeld(held) ? styles.held : styles.muted]}
        >
          {balance !== null && isHeld(held)
            ? t('merchantDetail.heldCount', { balance })
            : t('merchantDetail.notHeld')}
        </AppText>
      )}
      {holderCount > 0 && (
        <AppText preset="caption" style={[!isCrowded && styles.right, styles.muted]}>
          {t('issuer.holders', { count: holderCount })}
        </AppText>
      )}
    </View>
  );
}

/** The band is dark in both colour schemes. */
const ON_BAND = '#FFFFFF';

/**
 * Lies over the artwork as a sibling of the faded pictures, so it keeps its full strength. The
 * overlay fills the artwork box and centres the band in it, and takes no touches itself.
 */
function ExpiredBand() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View testID="token-expired-overlay" style={styles.overlay}>
      <View style={styles.band}>
        <AppIcon name="lock" size={24} color={ON_BAND} />
        <AppText preset="title3" style={styles.bandText}>
          {t('card.expiredBadge')}
        </AppText>
      </View>
    </View>
  );
}

/**
 * Later entries of a style list win, so `heading` replaces the `alignItems` of `line`. `holding`
 * is held to 44% of the row so that a long amount leaves room for the name; when the screen is
 * crowded, `line`, `name`, `holding` and `right` are all left off and the texts stack.
 */
const useStyles = themedStyles(({ colors, radius, spacing, tag }) => ({
  card: { ...TOKEN_ARTWORK_FRAME, gap: spacing.md },
  pressed: { opacity: 0.82 },
  faded: { opacity: 0.55 },
  line: {
    flexDirection: 'row',
    alignItems: 'flex-start', // a browser shows more than two lines of a name that is stretched
    justifyContent: 'space-between',
    gap: spacing.md,
  },
  heading: { alignItems: 'baseline' },
  type: { flexShrink: 1, fontWeight: '600' },
  muted: { color: colors.textMuted },
  artwork: ARTWORK_BOX,
  pictures: { flex: 1 },
  overlay: { position: 'absolute', inset: 0, justifyContent: 'center', pointerEvents: 'none' },
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    paddingVertical: spacing.md,
    backgroundColor: 'rgba(17,24,39,0.82)',
  },
  bandText: { fontWeight: '700', color: ON_BAND },
  content: { gap: spacing.sm },
  badge: {
    alignSelf: 'flex-end',
    paddingHorizontal: spacing.sm,
    paddingVertical: 2,
    borderRadius: radius.pill,
    backgroundColor: tag.warning.bg,
  },
  badgeText: { fontWeight: '600', color: tag.warning.text },
  name: { flex: 1 },
  holding: { maxWidth: '44%', alignItems: 'flex-end', gap: 2 },
  right: { textAlign: 'right' },
  held: { fontWeight: '600', color: colors.accentText },
}));
