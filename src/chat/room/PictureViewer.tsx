import { useMemo, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useTranslation } from '@/i18n';
import AdaptiveModal from '@/ui/AdaptiveModal';
import { Image } from '@/ui/Image';
import { Spinner } from '@/ui/Spinner';

import { useRoom } from './RoomContext';

type Props = { url: string | null; onClose: () => void };

/** A picture of the chat over the whole screen. A tap anywhere closes it. */
export function PictureViewer({ url, onClose }: Props) {
  const { t } = useTranslation();
  const { accessToken } = useRoom();
  const [settledUrl, setSettledUrl] = useState<string | null>(null);
  const source = useMemo(
    () => url && { uri: url, headers: { Authorization: `Bearer ${accessToken}` } },
    [url, accessToken],
  );
  return (
    <AdaptiveModal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      visible={url !== null}
      onRequestClose={onClose}
      aria-label={t('chatx.imageMessage')}
    >
      <Pressable
        testID="chatx-image-preview-backdrop"
        role="button"
        aria-label={t('common.close')}
        onPress={onClose}
        style={styles.backdrop}
      >
        <Image
          testID="chatx-image-preview"
          source={source}
          contentFit="contain"
          cachePolicy="disk"
          transition={100}
          onLoadEnd={() => setSettledUrl(url)}
          style={styles.picture}
        />
        {url !== settledUrl && <Spinner color="#FFFFFF" style={styles.wait} />}
      </Pressable>
    </AdaptiveModal>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, backgroundColor: 'rgba(0,0,0,0.9)' },
  picture: { flex: 1 },
  wait: { position: 'absolute', inset: 0, pointerEvents: 'none' },
});
