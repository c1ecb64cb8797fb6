import { Pressable, StyleSheet, useWindowDimensions } from 'react-native';

import { useTranslation } from '@/i18n';
import AdaptiveModal from '../AdaptiveModal';
import { Image } from '../Image';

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
  const side = 0.86 * Math.min(width, height);
  return (
    <AdaptiveModal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      visible={Boolean(url)}
      onRequestClose={onClose}
      aria-label={t('chatx.photo')}
    >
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
    </AdaptiveModal>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.88)',
  },
  picture: { borderRadius: 12 },
});
