/*
 * Decodes a picture once and renders each wanted shape from that one context. Every rendered image
 * is kept in a list, which close releases together with the context, so nothing can be saved after
 * it.
 */
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import type { OpenPicture, Shape } from './types';

export type { CropRect, EncodedPicture, OpenedPicture, OpenPicture } from './types';

export const openPicture: OpenPicture = async (uri) => {
  const context = ImageManipulator.manipulate(uri);
  const original = await context.renderAsync();
  const opened = [original];
  async function render({ crop, resizeTo }: Shape) {
    // An unchanged shape reuses the first rendering.
    if (!crop && !resizeTo) return original;
    context.reset(); // it would go on from the last one
    // Cropping comes first, so that the new size applies to the cropped part.
    if (crop) context.crop(crop);
    if (resizeTo) context.resize(resizeTo);
    const image = await context.renderAsync();
    opened.push(image);
    return image;
  }
  return {
    width: original.width,
    height: original.height,
    async saveJpeg({ quality, withBase64 = false, ...shape }) {
      const image = await render(shape);
      return image.saveAsync({ format: SaveFormat.JPEG, compress: quality, base64: withBase64 });
    },
    savePng: async (shape) => (await render(shape)).saveAsync({ format: SaveFormat.PNG }),
    close() {
      opened.forEach((image) => image.release());
      context.release();
    },
  };
};
