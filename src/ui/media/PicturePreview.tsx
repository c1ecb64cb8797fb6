import { StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';

import AdaptiveModal from '../AdaptiveModal';
import ZoomableImage from './ZoomableImage';

type Props = {
  preview: { images: string[]; index: number } | null;
  onClose: () => void;
  testID?: string;
};

/** The pictures of a post or a Token over the whole screen. */
export function PicturePreview({ preview, onClose, testID }: Props) {
  const { t } = useTranslation();
  return (
    <AdaptiveModal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      visible={preview !== null}
      onRequestClose={onClose}
      aria-label={t('ledger.composeImages')}
    >
      <View testID={testID} style={styles.backdrop}>
        {preview && (
          <ZoomableImage images={preview.images} initialIndex={preview.index} onClose={onClose} />
        )}
      </View>
    </AdaptiveModal>
  );
}

const styles = StyleSheet.create({ backdrop: { flex: 1, backgroundColor: 'rgba(0,0,0,0.9)' } });
