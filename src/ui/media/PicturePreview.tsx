import { StyleSheet, View } from 'react-native';

import AdaptiveModal from '../AdaptiveModal';
import ZoomableImage from './ZoomableImage';

type Props = {
  preview: { images: string[]; index: number } | null;
  onClose: () => void;
  testID?: string;
};

/** The pictures of a post or a Token over the whole screen. */
export const PicturePreview = ({ preview, onClose, testID }: Props) => (
  <AdaptiveModal
    transparent
    statusBarTranslucent
    navigationBarTranslucent
    animationType="fade"
    visible={preview !== null}
    onRequestClose={onClose}
  >
    <View testID={testID} style={styles.backdrop}>
      {preview && (
        <ZoomableImage images={preview.images} initialIndex={preview.index} onClose={onClose} />
      )}
    </View>
  </AdaptiveModal>
);

const styles = StyleSheet.create({ backdrop: { flex: 1, backgroundColor: 'rgba(0,0,0,0.9)' } });
