import { useState } from 'react';
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';

type Props = {
  name: string;
  imageUrl?: string;
  size?: number;
  /** Of the disc and of the letter on it, where there is no picture. */
  bg: string;
  text: string;
};

/** The other side of a transaction. */
export function InitialAvatar({ name, imageUrl, size = 40, bg, text }: Props) {
  const [failedUrl, setFailedUrl] = useState<string>();
  const round = { width: size, height: size, borderRadius: size / 2 };
  if (imageUrl && imageUrl !== failedUrl) {
    return <Image source={imageUrl} onError={() => setFailedUrl(imageUrl)} style={round} />;
  }
  const [letter = '?'] = name.trim();
  return (
    <View
      aria-hidden // the name itself stands beside it
      style={[round, { alignItems: 'center', justifyContent: 'center', backgroundColor: bg }]}
    >
      <AppText style={{ fontSize: 0.4 * size, fontWeight: '700', color: text }}>
        {letter.toUpperCase()}
      </AppText>
    </View>
  );
}
