/*
 * Shows a web page as one pressable row with a thumbnail, a title and the host, and opens it
 * outside the app. `safeHttpUrl` decides once per render whether the address may be opened; when
 * it returns null, the row stays visible but is disabled and names no host. The thumbnail looks
 * after its own loading failure, so a broken picture does not affect the rest of the card.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { externalLinks } from '@/platform/externalLinks';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { Image } from '@/ui/Image';
import { minTouchTarget } from '@/ui/touchTarget';

import { safeHttpUrl } from './safeHttpUrl';

type Props = {
  url: string;
  title?: string | null;
  imageUrl?: string | null;
  testID: string;
  backgroundColor: string;
  titleColor: string;
  subColor: string;
};

/** The web page that a post points to. */
export function PostLinkCard(props: Props) {
  const { url, title, imageUrl, testID, backgroundColor, titleColor, subColor } = props;
  // The parsed address serves for the check and for the host; the press passes on `url` as it was
  // written.
  const address = safeHttpUrl(url);
  // A title of blanks counts as none, and the url takes its place. If the address was refused, an
  // arrow stands there instead, so that a rejected url is not displayed as the title.
  return (
    <Pressable
      testID={testID}
      role="link"
      aria-label={title || url}
      aria-disabled={!address}
      disabled={!address}
      onPress={() => {
        externalLinks.openWebPage(url).catch(() => {}); // no browser on this phone
      }}
      style={({ pressed }) => [styles.card, { backgroundColor }, pressed && styles.pressed]}
    >
      <LinkThumbnail
        key={`${url} ${imageUrl}`}
        imageUrl={imageUrl}
        testID={testID}
        color={subColor}
      />
      <View style={styles.texts}>
        <AppText numberOfLines={2} style={[styles.title, { color: titleColor }]}>
          {title?.trim() || (address ? url : '↗')}
        </AppText>
        {address && (
          <AppText numberOfLines={1} style={[styles.host, { color: subColor }]}>
            {address.host}
          </AppText>
        )}
      </View>
      <MaterialIcons aria-hidden name="open-in-new" size={18} color={subColor} />
    </Pressable>
  );
}

type ThumbnailProps = { imageUrl?: string | null; testID: string; color: string };

function LinkThumbnail({ imageUrl, testID, color }: ThumbnailProps) {
  // A failure is remembered for the life of this component. The card builds its key from the url
  // and the picture's address, so a change of either mounts a new thumbnail that tries again.
  const [hasFailed, setFailed] = useState(false);
  if (imageUrl && !hasFailed) {
    return (
      <Image
        testID={`${testID}-image`}
        source={{ uri: imageUrl }}
        contentFit="cover"
        onError={() => setFailed(true)}
        style={styles.thumbnail}
      />
    );
  }
  return (
    <View testID={`${testID}-image-fallback`} style={styles.thumbnail}>
      <AppText aria-hidden style={[styles.glyph, { color }]}>
        ↗
      </AppText>
    </View>
  );
}

/**
 * Picture and fallback share the 48 by 48 `thumbnail` style, so the texts don't move when one
 * replaces the other.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: 10,
    padding: 8,
    borderRadius: 10,
  },
  pressed: { opacity: 0.7 },
  thumbnail: {
    width: 48,
    height: 48,
    borderRadius: 6,
    alignItems: 'center',
    justifyContent: 'center',
  },
  glyph: { fontSize: 24 },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 13, lineHeight: 18 },
  host: { fontSize: 11, lineHeight: 15 },
});
