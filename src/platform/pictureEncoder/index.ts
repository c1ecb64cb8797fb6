import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import type { OpenPicture } from './types';

export type { EncodedPicture, OpenedPicture, OpenPicture } from './types';

export const openPicture: OpenPicture = async (uri) => {
  const context = ImageManipulator.manipulate(uri);
  const original = await context.renderAsync();
  const opened = [original];
  return {
    width: original.width,
    height: original.height,
    async saveJpeg({ quality, resizeTo, withBase64 = false }) {
      let image = original;
      if (resizeTo) {
        image = await context.resize(resizeTo).renderAsync();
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
