/*
 * Shows the first artwork image of a card and falls back to a striped cover when there is none or
 * it fails to load. The large fallback also carries the name, in at most three lines.
 */
import { useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { cardArtworkImages, type Pictured } from '@/tokens/tokenImages';
import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';
import { TOKEN_ARTWORK_RATIO } from '@/ui/media/frames';
import { themedStyles } from '@/ui/theme';
import { TokenCoverPattern } from '@/ui/TokenCoverPattern';

type Props = {
  card: Pictured & { name: string };
  /** The name stands beside a small picture, so a missing one shows only its stripes. */
  isSmall?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The first picture of a Token, or its name on stripes. */
export function TokenPicture({ card, isSmall = false, style }: Props) {
  const styles = useStyles();
  // Keeps the URL that failed and not just a flag. If a.png fails and the card later gives b.png,
  // the two differ and b.png is tried.
  const [failedUrl, setFailedUrl] = useState<string>();
  // An empty list leaves url undefined, which leads to the stripes.
  const [url] = cardArtworkImages(card);
  return (
    <View style={[styles.frame, style]}>
      {url && url !== failedUrl ? (
        <Image
          source={url}
          contentFit="cover"
          onError={() => setFailedUrl(url)}
          style={styles.picture}
        />
      ) : (
        <>
          <TokenCoverPattern />
          {!isSmall && (
            <AppText preset="title3" numberOfLines={3} style={styles.name}>
              {card.name}
            </AppText>
          )}
        </>
      )}
    </View>
  );
}

/**
 * The height follows from the width through the ratio, so a caller need only set a width.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  frame: {
    aspectRatio: TOKEN_ARTWORK_RATIO,
    overflow: 'hidden',
    justifyContent: 'center',
    backgroundColor: colors.accentSoft,
  },
  picture: { width: '100%', height: '100%' },
  name: { padding: spacing.xl, textAlign: 'center' },
}));
