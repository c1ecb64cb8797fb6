/*
 * Draws a Token as a card with two separate targets for a tap. A button as large as the card lies
 * at the bottom; artwork, title and counts above it let touches through, so that only the issuer's
 * button takes its own. An expired Token is dimmed and gets a band across its artwork, but can
 * still be opened. Claims of an airdrop also show how many were claimed and how many remain.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { nowInSeconds } from '@/tokens/nowInSeconds';
import { useTranslation } from '@/i18n';
import { openAddress, openRoute } from '@/platform/navigation';
import type { LedgerTrace, LedgerTraceToken } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { TOKEN_ARTWORK_FRAME, TOKEN_ARTWORK_RATIO } from '@/ui/media/frames';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { TraceArtwork } from './TraceArtwork';
import { ledgerTraceDestination } from './traceTypes';

/** The band is dark in both colour schemes. */
const ON_BAND = '#fff';

type Props = {
  trace: LedgerTrace;
  token: LedgerTraceToken;
  assetOnly: boolean;
  showHolding: boolean;
};

/** The Token of a trace. A tap opens it, a tap on its issuer opens the merchant. */
export function TraceTokenCard({ trace, token, assetOnly, showHolding }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // When crowded, name and holding stand below each other. The name then mustn't have `flex: 1`,
  // which would act on its height instead of its width.
  const isCrowded = useIsCrowded();
  // Kept here because the large button has no content of its own: pressing it must fade the whole
  // card around it.
  const [isPressed, setPressed] = useState(false);
  const { id } = trace;
  // A missing `viewerBalance` shows nothing about the holding, while 0 says that none is held.
  // `Number` lets a balance that comes as text be compared as well.
  const { name, issuer, expiryTime, viewerBalance } = token;
  // Both times must be in seconds. The moment of expiry itself counts as expired: with an expiry
  // of 1000 the card is valid at 999 and expired at 1000. A missing time or 0 means no expiry.
  const isExpired = Boolean(expiryTime) && expiryTime! <= nowInSeconds();
  // Null when the Token isn't linkable or lacks an issuer or address; the large button is disabled
  // then, while the issuer's can still work.
  const destination = ledgerTraceDestination(trace, assetOnly);

  // The order of the children matters: later ones lie above earlier ones, so the large button has
  // to come first or it would cover the issuer's. Artwork and content are dimmed separately,
  // because dimming their common parent would fade the band too.
  return (
    <View style={[styles.card, isPressed && styles.pressed]}>
      {/* Lies below all the rest: a button in a button would reach neither keyboard nor screen reader. */}
      <Pressable
        testID={`trace-token-${id}`}
        role="button"
        aria-label={name ?? undefined}
        disabled={!destination}
        onPress={() => destination && openAddress(destination)}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.untouchable}>
        <View style={isExpired && styles.expired}>
          <TraceArtwork traceId={id} token={token} />
        </View>
        {isExpired && (
          <View testID={`trace-expired-${id}`} style={styles.expiredCover}>
            <View style={styles.expiredBand}>
              <AppIcon name="lock" size={20} color={ON_BAND} />
              <AppText preset="headline" style={styles.expiredText}>
                {t('card.expiredBadge')}
              </AppText>
            </View>
          </View>
        )}
      </View>
      <View testID={`trace-content-${id}`} style={[styles.content, isExpired && styles.expired]}>
        <View style={[!isCrowded && styles.titleRow, styles.untouchable]}>
          <AppText preset="headline" style={[styles.title, !isCrowded && styles.growing]}>
            {name}
          </AppText>
          {showHolding && viewerBalance != null && (
            <AppText preset="footnote" numberOfLines={1} style={styles.muted}>
              {Number(viewerBalance) > 0
                ? t('merchantDetail.heldCount', { balance: viewerBalance })
                : t('merchantDetail.notHeld')}
            </AppText>
          )}
        </View>
        {issuer && (
          <Pressable
            testID={`trace-issuer-${id}`}
            role="button"
            disabled={!issuer.id}
            onPress={() => openRoute('/merchant-detail', { id: issuer.id })}
            style={({ pressed }) => [styles.issuer, pressed && styles.pressed]}
          >
            <Avatar
              circle
              bordered
              size={24}
              label={issuer.name || '?'}
              imageUrl={issuer.logoUrl}
            />
            <AppText preset="footnote" numberOfLines={1} style={styles.issuerName}>
              {issuer.name}
            </AppText>
          </Pressable>
        )}
        <ClaimCounts trace={trace} />
      </View>
    </View>
  );
}

/**
 * Accepts 0, but neither null, text such as "3", fractions, negative numbers nor NaN.
 */
const isCount = (count: unknown): count is number =>
  Number.isSafeInteger(count) && (count as number) >= 0;

/**
 * Draws nothing for other types, or unless both counts are usable: 3 claimed with the remainder
 * unknown shows neither, while 3 claimed and 0 remaining shows both.
 */
function ClaimCounts({ trace: { type, airdrop } }: { trace: LedgerTrace }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (type !== 'AIRDROP_CLAIM' || !airdrop) return null;
  const { claimedCount, remainingCount } = airdrop;
  if (!isCount(claimedCount) || !isCount(remainingCount)) return null;
  return (
    <View style={[styles.counts, styles.untouchable]}>
      <AppText preset="caption" style={styles.muted}>
        {t('ledger.traceClaimedCount', { count: claimedCount })}
      </AppText>
      <AppText preset="caption" style={styles.muted}>
        {t('ledger.traceRemainingCount', { count: remainingCount })}
      </AppText>
    </View>
  );
}

/**
 * `content` is `box-none` so that its gaps pass touches down while the issuer inside still gets
 * them; `none` would silence the issuer as well. `expiredCover` repeats the ratio of the artwork,
 * which centres the band on it. The issuer's padding of 12 and margin of -8 add 12 above and below
 * for the finger, but only 4 to the layout: around the avatar of 24 that makes 48 to touch in a
 * space of 32.
 */
const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  card: {
    ...TOKEN_ARTWORK_FRAME,
    overflow: 'hidden',
    borderRadius: radius.lg,
    borderWidth: hairline,
    borderColor: colors.border,
    backgroundColor: colors.accentSoft,
  },
  pressed: { opacity: 0.8 },
  untouchable: { pointerEvents: 'none' },
  expired: { opacity: 0.48 },
  expiredCover: {
    position: 'absolute',
    top: 0,
    width: '100%',
    aspectRatio: TOKEN_ARTWORK_RATIO,
    justifyContent: 'center',
  },
  expiredBand: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    paddingVertical: spacing.sm,
    backgroundColor: 'rgba(17,24,39,0.82)',
  },
  expiredText: { fontWeight: '700', color: ON_BAND },
  content: { padding: spacing.md, gap: spacing.xs, pointerEvents: 'box-none' },
  titleRow: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
  title: { fontWeight: '700' },
  growing: { flex: 1 },
  muted: { color: colors.textMuted },
  // Reaches beyond what is drawn, for the finger.
  issuer: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: spacing.sm,
    paddingVertical: 12,
    marginVertical: -8,
  },
  issuerName: { flexShrink: 1 },
  counts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md },
}));
