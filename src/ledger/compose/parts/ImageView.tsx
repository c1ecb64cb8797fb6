import { Pressable, StyleSheet } from 'react-native';

import { useTranslation } from '@/i18n';
import AdaptiveModal from '@/ui/AdaptiveModal';
import { Image } from '@/ui/Image';

type Props = { uri: string | null; onClose: () => void };

/** One picture over the whole screen, until a tap. */
export function ImageView({ uri, onClose }: Props) {
  const { t } = useTranslation();
  return (
    <AdaptiveModal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      visible={uri !== null}
      onRequestClose={onClose}
      aria-label={t('chatx.photo')}
    >
      <Pressable
        testID="compose-img-preview"
        role="button"
        aria-label={t('common.close')}
        onPress={onClose}
        style={styles.backdrop}
      >
        {uri && <Image source={{ uri }} contentFit="contain" style={styles.image} />}
      </Pressable>
    </AdaptiveModal>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.9)',
  },
  image: { width: '92%', height: '80%' },
});
