/*
 * Shows the picture at `url`, or nothing while that is null. The request carries the room's access
 * token, and a spinner lies over the picture until that same url has settled.
 */
import { useMemo, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useTranslation } from '@/i18n';
import { Image } from '@/ui/Image';
import { PictureStage } from '@/ui/media/PictureStage';
import { Spinner } from '@/ui/Spinner';

import { useRoom } from './RoomContext';

type Props = { url: string | null; onClose: () => void };

/** A picture of the chat over the whole screen. A tap anywhere closes it. */
export function PictureViewer({ url, onClose }: Props) {
  const { t } = useTranslation();
  const { accessToken } = useRoom();
  // Keeps the url instead of a flag, so nothing has to be reset for the next picture: once `a` has
  // settled, opening `b` differs from it and brings the spinner back until `b` has ended.
  const [settledUrl, setSettledUrl] = useState<string | null>(null);
  // Keeps the same object across renders, such as the one that follows `setSettledUrl`.
  const source = useMemo(
    () => url && { uri: url, headers: { Authorization: `Bearer ${accessToken}` } },
    [url, accessToken],
  );
  return (
    <PictureStage visible={url !== null} label={t('chatx.imageMessage')} onClose={onClose}>
      <Pressable
        testID="chatx-image-preview-backdrop"
        role="button"
        aria-label={t('common.close')}
        onPress={onClose}
        style={styles.whole}
      >
        <Image
          testID="chatx-image-preview"
          source={source}
          contentFit="contain"
          cachePolicy="disk"
          transition={100}
          onLoadEnd={() => setSettledUrl(url)}
          style={styles.whole}
        />
        {url !== settledUrl && <Spinner color="#FFFFFF" style={styles.wait} />}
      </Pressable>
    </PictureStage>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  wait: { position: 'absolute', inset: 0, pointerEvents: 'none' },
});
