/*
 * Picks the pictures of a Token and lays them out in rows of equal cells that fill the box around
 * them. A picture that fails to load is swapped for an icon in its own cell, and a Token without
 * pictures gets one icon for the whole box.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { cardArtworkImages, cardGridImages, gridRowsFor } from '@/tokens/tokenImages';
import type { AssetToken } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { Image } from '@/ui/Image';
import { TOKEN_ARTWORK_BOX } from '@/ui/media/frames';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = { token: AssetToken; showAll: boolean };

/** The picture of a Token, or all of them as a grid. */
export function TokenCardArtwork({ token, showAll }: Props) {
  const styles = useStyles();
  // Failures are kept by URL, so a picture used in two cells is replaced in both, and a new URL
  // gets its own try. Each failure makes a new set, because React skips a render when state keeps
  // the same reference.
  const [failed, setFailed] = useState<ReadonlySet<string>>(new Set());
  const artwork = cardArtworkImages(token);
  // The grid is for more than one picture. With `showAll` off, three pictures are cut to the
  // first; with none, the slice is empty and the fallback below takes over.
  const pictures = showAll && artwork.length > 1 ? cardGridImages(token) : artwork.slice(0, 1);

  if (pictures.length === 0) return <NoPicture testID="token-artwork-fallback" />;
  // A single picture takes the same path as a grid. Keys are positions, since a URL may occur more
  // than once.
  return gridRowsFor(pictures).map((row, rowIndex) => (
    <View key={rowIndex} style={styles.row}>
      {row.map((url, index) => (
        <View key={index} style={styles.cell}>
          {failed.has(url) ? (
            <NoPicture />
          ) : (
            <Image
              source={url}
              contentFit="cover"
              onError={() => setFailed((urls) => new Set(urls).add(url))}
              style={styles.picture}
            />
          )}
        </View>
      ))}
    </View>
  ));
}

/**
 * Only the fallback for a Token without pictures passes a `testID`; a failed cell has none, so the
 * two can be told apart.
 */
function NoPicture({ testID }: { testID?: string }) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.noPicture}>
      <AppIcon name="card" size={28} color={colors.textTertiary} />
    </View>
  );
}

/** Around the artwork. */
export const ARTWORK_BOX = { ...TOKEN_ARTWORK_BOX, overflow: 'hidden', borderRadius: 12 } as const;

/**
 * Rows share the height and cells share the width equally, so the box around them must have a size
 * of its own.
 */
const useStyles = themedStyles(({ colors }) => ({
  row: { flex: 1, flexDirection: 'row' },
  cell: { flex: 1 },
  picture: { width: '100%', height: '100%' },
  noPicture: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surfaceMuted,
  },
}));
