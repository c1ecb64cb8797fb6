/*
 * Shows one square picture on the dark stage for as long as there is a url. The pressable fills
 * the stage and holds the picture, so a tap on either calls onClose; the owner then has to clear
 * the url, as no state is kept here.
 */
import { Pressable, StyleSheet, useWindowDimensions } from 'react-native';

import { useTranslation } from '@/i18n';
import { Image } from '../Image';
import { PictureStage } from './PictureStage';

type Props = {
  /** Without one the preview is closed. */
  url: string | null | undefined;
  onClose: () => void;
  /** Begins the names of its parts. */
  testIDPrefix?: string;
};

/** Somebody's picture, large. A tap anywhere closes it. */
export function AvatarPreview({ url, onClose, testIDPrefix = '' }: Props) {
  const { t } = useTranslation();
  const { width, height } = useWindowDimensions();
  // The shorter edge counts, so the square fits upright and sideways: a window of 390 by 844 gives
  // 0.86 × 390 = 335.4.
  const side = 0.86 * Math.min(width, height);
  return (
    <PictureStage visible={Boolean(url)} label={t('chatx.photo')} onClose={onClose}>
      <Pressable
        testID={`${testIDPrefix}avatar-preview-backdrop`}
        role="button"
        aria-label={t('common.close')}
        onPress={onClose}
        style={styles.backdrop}
      >
        <Image
          testID={`${testIDPrefix}avatar-preview-image`}
          source={url}
          contentFit="contain"
          cachePolicy="disk"
          style={[styles.picture, { width: side, height: side }]}
        />
      </Pressable>
    </PictureStage>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  picture: { borderRadius: 12 },
});
