/*
 * Shows pictures over a dark backdrop in a modal that is visible as long as `preview` is not null;
 * the owner of that state must clear it in `onClose`, which both the modal and the zoomable
 * picture call.
 */
import { StyleSheet, View } from 'react-native';

import AdaptiveModal from '@/ui/AdaptiveModal';
import { ZoomableImage } from '@/ui/media';

/**
 * `index` is the picture to start with, counted from 0.
 */
type Props = { preview: { images: string[]; index: number } | null; onClose: () => void };

/** The pictures of a post over the whole screen. */
export const PicturePreview = ({ preview, onClose }: Props) => (
  <AdaptiveModal
    transparent
    statusBarTranslucent
    navigationBarTranslucent
    animationType="fade"
    visible={preview !== null}
    onRequestClose={onClose}
  >
    <View testID="ledger-image-preview-backdrop" style={styles.backdrop}>
      {preview && (
        <ZoomableImage images={preview.images} initialIndex={preview.index} onClose={onClose} />
      )}
    </View>
  </AdaptiveModal>
);

const styles = StyleSheet.create({ backdrop: { flex: 1, backgroundColor: 'rgba(0,0,0,0.9)' } });
