/*
 * Draws shared content as a pressable card with picture, texts and QR code, in fixed colours so
 * that the same view can be captured as an image. The parent owns the `card` ref and reaches the
 * finished view through it. `onDrawn` runs once the picture has loaded or failed, which tells the
 * parent when a capture would be complete. A press anywhere on the card goes to `onPress`; the
 * component doesn't navigate by itself.
 */
import { type RefObject, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { getApiBaseUrl } from '@/environment';
import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';
import { QrCode } from '@/ui/QrCode';

import type { ShareContent } from '../public/shareContent';
import { shareUrlOf } from './sharedText';

type Props = {
  /** The card, for whoever makes a picture of it. */
  card: RefObject<View | null>;
  content: ShareContent;
  /** Its picture is there, or won't come. */
  onDrawn: () => void;
  onPress: () => void;
};

/** What is shared, as a card that also makes the poster: it looks the same in every theme. */
export function SharePreview({ card, content, onDrawn, onPress }: Props) {
  const { t } = useTranslation();
  // Without an address no Image is mounted, so `onDrawn` isn't called either: the parent has to
  // count such content as drawn from the start. An empty string is treated as missing too.
  const [isPictureMissing, setPictureMissing] = useState(!content.imageUrl);
  const { kind, title, description } = content;
  // A token's description names its source and goes into the heading, which is why the description
  // line further down leaves tokens out.
  const heading =
    kind === 'token' && description
      ? t('share.posterTokenFrom', { title, source: description })
      : title;

  return (
    <Pressable
      testID="share-preview"
      role="link"
      aria-label={heading}
      onPress={onPress}
      style={({ pressed }) => [styles.frame, pressed && styles.pressed]}
    >
      <View ref={card} collapsable={false} style={styles.card}>
        {!isPictureMissing && (
          <Image
            source={content.imageUrl}
            contentFit="cover"
            onLoad={onDrawn}
            onError={() => {
              // Taking the failed picture out closes its gap of 132. `onDrawn` must still run, or
              // whoever waits for the card would wait for good.
              setPictureMissing(true);
              onDrawn();
            }}
            style={styles.picture}
          />
        )}
        <View style={styles.row}>
          <View style={styles.texts}>
            <AppText preset="headline" numberOfLines={2} style={styles.ink}>
              {heading}
            </AppText>
            {kind !== 'token' && description ? (
              <AppText preset="footnote" numberOfLines={2} style={styles.faintInk}>
                {description}
              </AppText>
            ) : null}
            <AppText preset="title3" style={styles.brand}>
              tavrin
            </AppText>
          </View>
          <QrCode value={shareUrlOf(content, getApiBaseUrl())} size={64} />
        </View>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  frame: {
    marginHorizontal: 16,
    marginBottom: 4,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: '#E3E5E8',
  },
  pressed: { opacity: 0.88 },
  card: { overflow: 'hidden', borderRadius: 15, backgroundColor: '#FFFFFF' },
  picture: { width: '100%', height: 132 },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 12, padding: 12 },
  texts: { flex: 1, gap: 2 },
  ink: { color: '#1A1C1F' },
  faintInk: { color: '#5A6069' },
  brand: { fontWeight: '700', color: '#1A1C1F' },
});
