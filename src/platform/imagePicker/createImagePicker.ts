/*
 * Builds the picker that phone and browser share on top of expo-image-picker. Each passes in its
 * own test for PNG and its unit for video lengths. Pictures go through `readPicture`, while videos
 * are put together on their own. A cancelled picker has no assets, which becomes an empty list or
 * `undefined`.
 */
import {
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker';

import type { ImagePicker, PickedPicture } from './types';

type Platform = {
  isPng: (picture: ImagePickerAsset) => boolean;
  /** The package gives milliseconds on the phone and seconds in the browser. */
  durationUnitMs: number;
};

export function createImagePicker({ isPng, durationUnitMs }: Platform): ImagePicker {
  // Whatever isn't a PNG counts as a JPEG. A name such as "photo.heic" is dropped.
  const readPicture = (picture: ImagePickerAsset): PickedPicture => ({
    uri: picture.uri,
    width: picture.width,
    height: picture.height,
    mimeType: isPng(picture) ? 'image/png' : 'image/jpeg',
    fileName: /\.(jpe?g|png)$/i.test(picture.fileName ?? '') ? picture.fileName! : undefined,
  });

  return {
    async pickPictures({ quality, limit = 1, isSquare = false }) {
      const { assets } = await launchImageLibraryAsync({
        mediaTypes: ['images'],
        quality,
        allowsMultipleSelection: limit > 1,
        selectionLimit: limit,
        orderedSelection: true,
        allowsEditing: isSquare,
        aspect: isSquare ? [1, 1] : undefined,
      });
      // Holds to the limit even if the picker hands back more.
      return (assets ?? []).slice(0, limit).map(readPicture);
    },
    async takePicture({ quality }) {
      const { assets } = await launchCameraAsync({ mediaTypes: ['images'], quality });
      return assets?.[0] && readPicture(assets[0]);
    },
    async pickVideo() {
      const { assets } = await launchImageLibraryAsync({ mediaTypes: ['videos'] });
      if (!assets?.[0]) return undefined;
      // In the browser a length of 12.5 becomes 12500 ms; a missing, zero or infinite one becomes
      // `undefined`.
      const { uri, mimeType, fileName, duration, fileSize } = assets[0];
      return {
        uri,
        mimeType,
        fileName: fileName ?? undefined,
        durationMs: duration && Number.isFinite(duration) ? duration * durationUnitMs : undefined,
        sizeBytes: fileSize,
      };
    },
  };
}
