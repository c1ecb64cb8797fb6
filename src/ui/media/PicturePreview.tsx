/*
 * Opens the dark stage with zoomable pictures while there is a preview, and hands onClose to both.
 */
import { useTranslation } from '@/i18n';

import { PictureStage } from './PictureStage';
import ZoomableImage from './ZoomableImage';

type Props = {
  /**
   * Null closes the stage and unmounts the pictures, so the next preview starts at its own index.
   */
  preview: { images: string[]; index: number } | null;
  onClose: () => void;
  testID?: string;
};

/** The pictures of a post or a Token over the whole screen. */
export function PicturePreview({ preview, onClose, testID }: Props) {
  const { t } = useTranslation();
  return (
    <PictureStage
      visible={preview !== null}
      label={t('ledger.composeImages')}
      onClose={onClose}
      testID={testID}
    >
      {preview && (
        <ZoomableImage images={preview.images} initialIndex={preview.index} onClose={onClose} />
      )}
    </PictureStage>
  );
}
