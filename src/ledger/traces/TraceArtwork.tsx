/*
 * Shows a Token's artwork in the first form that fits: a grid for several pictures, one picture,
 * or a pattern with issuer, type and name. Pictures that fail to load are remembered by address,
 * and the next render leaves them out. All three forms share one frame, so changing between them
 * doesn't move what stands below.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { cardGridImages, gridRowsFor } from '@/tokens/tokenImages';
import { useTranslation } from '@/i18n';
import type { LedgerTraceToken } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';
import { TOKEN_ARTWORK_RATIO } from '@/ui/media/frames';
import { themedStyles } from '@/ui/theme';
import { TokenCoverPattern } from '@/ui/TokenCoverPattern';

type Props = { traceId: string; token: LedgerTraceToken };

/** The pictures of a Token, or stripes with its name where there are none. */
export function TraceArtwork({ traceId, token }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Holds addresses rather than places, so another Token's pictures still get their try, and an
  // address that stands in two cells goes from both.
  const [failed, setFailed] = useState<ReadonlySet<string>>(new Set());
  // A new Set is needed for React to see the change; building on the former one keeps both when
  // two pictures fail before the next render.
  const fail = (url: string) => setFailed((urls) => new Set(urls).add(url));
  const { name, tokenType, imageUrl, coverImageUrl, contentImages, issuer } = token;
  // The grid is made from the cover and content images; the Token's own `imageUrl` isn't handed
  // over and serves only the single picture below.
  const pictures = cardGridImages({ imageUrl: coverImageUrl, contentImages });

  // With just one picture here the grid is skipped, and `imageUrl` is tried instead. Failures
  // don't change this choice: a failed picture leaves its cell empty, and the others keep their
  // places.
  if (pictures.length > 1) {
    return (
      <View testID={`trace-thumbnail-grid-${traceId}`} style={styles.artwork}>
        {gridRowsFor(pictures).map((row, rowIndex) => (
          <View key={rowIndex} style={styles.gridRow}>
            {row.map((url, index) => (
              <View key={index} style={styles.cell}>
                {!failed.has(url) && (
                  <Image
                    source={{ uri: url }}
                    contentFit="cover"
                    onError={() => fail(url)}
                    style={styles.picture}
                  />
                )}
              </View>
            ))}
          </View>
        ))}
      </View>
    );
  }
  // A failure puts the address into `failed`, so the next render passes this by and draws the
  // fallback.
  if (imageUrl && !failed.has(imageUrl)) {
    return (
      <Image
        testID={`trace-cover-${traceId}`}
        accessibilityLabel={name ?? undefined}
        source={{ uri: imageUrl }}
        contentFit="cover"
        onError={() => fail(imageUrl)}
        style={styles.artwork}
      />
    );
  }
  // A type that has no translation appears under its raw name, by way of `defaultValue`.
  return (
    <View testID={`trace-cover-fallback-${traceId}`} style={[styles.artwork, styles.fallback]}>
      <TokenCoverPattern />
      <View style={styles.fallbackTop}>
        <AppText preset="footnote" numberOfLines={1} style={styles.issuer}>
          {issuer?.name}
        </AppText>
        <AppText preset="footnote">
          {tokenType && t(`cardType.${tokenType}`, { defaultValue: tokenType })}
        </AppText>
      </View>
      <AppText numberOfLines={3} style={styles.name}>
        {name}
      </AppText>
    </View>
  );
}

/**
 * Rows share the height of the frame and cells the width of their row in equal parts, however many
 * there are.
 */
const useStyles = themedStyles(({ colors }) => ({
  artwork: { width: '100%', aspectRatio: TOKEN_ARTWORK_RATIO, overflow: 'hidden' },
  gridRow: { flex: 1, flexDirection: 'row' },
  cell: { flex: 1 },
  picture: { width: '100%', height: '100%' },
  fallback: { padding: 18, backgroundColor: colors.accentSoft },
  fallbackTop: { flexDirection: 'row', gap: 12 },
  issuer: { flex: 1, fontWeight: '700' },
  name: { marginTop: 20, fontSize: 24, lineHeight: 30, fontWeight: '700' },
}));
