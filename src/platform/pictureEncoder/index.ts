import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import type { OpenPicture } from './types';

export type { CropRect, EncodedPicture, OpenedPicture, OpenPicture } from './types';

export const openPicture: OpenPicture = async (uri) => {
  const context = ImageManipulator.manipulate(uri);
  const original = await context.renderAsync();
  const opened = [original];
  return {
    width: original.width,
    height: original.height,
    async saveJpeg({ quality, crop, resizeTo, withBase64 = false }) {
      let image = original;
      if (crop || resizeTo) {
        context.reset(); // it would go on from the last one
        if (crop) context.crop(crop);
        if (resizeTo) context.resize(resizeTo);
        image = await context.renderAsync();
        opened.push(image);
      }
      return image.saveAsync({ format: SaveFormat.JPEG, compress: quality, base64: withBase64 });
    },
    close() {
      opened.forEach((image) => image.release());
      context.release();
    },
  };
};
