/*
 * Shows a picture on a stage that is visible as long as there is an address. The parent owns that
 * address: a tap calls onClose, and the stage goes once the parent sets the address to null.
 */
import { Pressable, StyleSheet } from 'react-native';

import { useTranslation } from '@/i18n';
import { Image } from '@/ui/Image';
import { PictureStage } from '@/ui/media/PictureStage';

/**
 * A null uri means closed, so no separate flag can contradict it.
 */
type Props = { uri: string | null; onClose: () => void };

/** One picture over the whole screen, until a tap. */
export function ImageView({ uri, onClose }: Props) {
  const { t } = useTranslation();
  return (
    <PictureStage visible={uri !== null} label={t('chatx.photo')} onClose={onClose}>
      <Pressable
        testID="compose-img-preview"
        role="button"
        aria-label={t('common.close')}
        onPress={onClose}
        style={styles.whole}
      >
        {uri && <Image source={{ uri }} contentFit="contain" style={styles.image} />}
      </Pressable>
    </PictureStage>
  );
}

/**
 * The pressable fills the stage, so a tap on the margins beside the picture closes it too.
 */
const styles = StyleSheet.create({
  whole: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  image: { width: '92%', height: '80%' },
});
