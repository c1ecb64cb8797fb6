/*
 * Decodes the picture into an image element, then draws each wanted shape on a fresh canvas and
 * encodes it there. Both save methods share one function and differ in type and quality. The
 * results are object URLs, with the Base64 text cut from the same encoding.
 */
import type { OpenPicture, Shape } from './types';

export type { CropRect, EncodedPicture, OpenedPicture, OpenPicture } from './types';

// The package encodes whenever the browser finds the page idle; after a pinch Chromium takes seconds
// over that, for each picture.
export const openPicture: OpenPicture = async (uri) => {
  const picture = new Image();
  picture.src = uri;
  await picture.decode();
  const { naturalWidth, naturalHeight } = picture;
  async function save({ crop, resizeTo }: Shape, type: string, quality?: number) {
    const part = crop ?? { originX: 0, originY: 0, width: naturalWidth, height: naturalHeight };
    const { originX, originY } = part;
    const target = resizeTo ?? part;
    // One given side sets the scale for both: a crop of 400 by 300 resized to width 100 gives
    // 0.25, so 100 by 75.
    const scale = 'width' in target ? target.width / part.width : target.height / part.height;
    const width = Math.round(part.width * scale);
    const height = Math.round(part.height * scale);
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas
      .getContext('2d')!
      .drawImage(picture, originX, originY, part.width, part.height, 0, 0, width, height);
    const encoded = canvas.toDataURL(type, quality);
    const file = await (await fetch(encoded)).blob();
    const base64 = encoded.slice(encoded.indexOf(',') + 1);
    return { uri: URL.createObjectURL(file), width, height, base64 };
  }
  return {
    width: naturalWidth,
    height: naturalHeight,
    async saveJpeg({ quality, withBase64 = false, ...shape }) {
      // Base64 is left out unless asked for.
      const { base64, ...file } = await save(shape, 'image/jpeg', quality);
      return withBase64 ? { ...file, base64 } : file;
    },
    savePng: (shape) => save(shape, 'image/png'),
    close() {},
  };
};
