import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from './AppText';
import { Image } from './Image';
import { onRetryPictures } from './pictureRetries';
import { useTheme } from './theme';

type AvatarProps = {
  /** Its first letter is shown where there is no picture. */
  label: string;
  /** Shown in place of the first letter. */
  initials?: string;
  imageUrl?: string | null;
  size?: number;
  circle?: boolean;
  bordered?: boolean;
  testID?: string;
};

/** The picture of a person, a merchant or a card. */
export default function Avatar({
  label,
  initials,
  imageUrl,
  size = 44,
  circle = false,
  bordered = false,
  testID,
}: AvatarProps) {
  const { colors } = useTheme();
  const [failedUrl, setFailedUrl] = useState<string>();
  useEffect(
    () => (failedUrl ? onRetryPictures(() => setFailedUrl(undefined)) : undefined),
    [failedUrl],
  );
  const borderRadius = circle ? size / 2 : Math.max(12, 0.27 * size);
  const [letter = 'M'] = label?.trim() ?? ''; // some records come without a name

  return (
    <View
      testID={testID}
      style={[
        styles.box,
        { width: size, height: size, borderRadius, backgroundColor: colors.accentSoft },
      ]}
    >
      {imageUrl && imageUrl !== failedUrl ? (
        <Image
          source={imageUrl}
          contentFit="cover"
          onError={() => setFailedUrl(imageUrl)}
          style={styles.whole}
        />
      ) : (
        <AppText
          aria-hidden // the name itself stands beside it
          allowFontScaling={false} // the box doesn't grow either
          style={{ fontSize: 0.4 * size, fontWeight: '700', color: colors.accentText }}
        >
          {initials ?? letter.toUpperCase()}
        </AppText>
      )}
      {bordered && <View style={[styles.ring, { borderRadius, borderColor: colors.border }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  whole: { width: '100%', height: '100%' },
  ring: { position: 'absolute', inset: 0, borderWidth: 1, pointerEvents: 'none' },
});
