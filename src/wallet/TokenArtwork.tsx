import { type ReactNode, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import { createStore } from '@/store/createStore';
import { Image } from '@/ui/Image';
import { TOKEN_ARTWORK_BOX } from '@/ui/media/frames';
import { onRetryPictures } from '@/ui/pictureRetries';

const brokenPictures = createStore<ReadonlySet<string>>(new Set());

onRetryPictures(() => {
  if (brokenPictures.getSnapshot().size > 0) brokenPictures.set(new Set());
});

type Props = {
  url: string | undefined;
  testID: string;
  /** Stands where a picture that can't be had would be; without it nothing does. */
  fallback?: ReactNode;
};

/** The picture of a Token as a banner; nothing for a Token without one. */
export function TokenArtwork({ url, testID, fallback = null }: Props) {
  const isBroken = useSyncExternalStore(
    brokenPictures.subscribe,
    () => url !== undefined && brokenPictures.getSnapshot().has(url),
  );
  if (!url) return null;
  if (isBroken) return fallback;
  return (
    <View style={styles.box}>
      <Image
        testID={testID}
        source={url}
        contentFit="cover"
        onError={() => brokenPictures.set(new Set(brokenPictures.getSnapshot()).add(url))}
        style={styles.picture}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { ...TOKEN_ARTWORK_BOX, overflow: 'hidden', borderRadius: 12 },
  picture: { width: '100%', height: '100%' },
});
