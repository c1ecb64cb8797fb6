import type { OpenPicture } from './types';

export type { EncodedPicture, OpenedPicture, OpenPicture } from './types';

// The package encodes whenever the browser finds the page idle; after a pinch Chromium takes seconds
// over that, for each picture.
export const openPicture: OpenPicture = async (uri) => {
  const picture = new Image();
  picture.src = uri;
  await picture.decode();
  const { naturalWidth, naturalHeight } = picture;
  return {
    width: naturalWidth,
    height: naturalHeight,
    async saveJpeg({ quality, resizeTo = { width: naturalWidth }, withBase64 = false }) {
      const scale =
        'width' in resizeTo ? resizeTo.width / naturalWidth : resizeTo.height / naturalHeight;
      const width = Math.round(naturalWidth * scale);
      const height = Math.round(naturalHeight * scale);
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      canvas.getContext('2d')!.drawImage(picture, 0, 0, width, height);
      const encoded = canvas.toDataURL('image/jpeg', quality);
      const file = await (await fetch(encoded)).blob();
      const base64 = withBase64 ? encoded.slice(encoded.indexOf(',') + 1) : undefined;
      return { uri: URL.createObjectURL(file), width, height, base64 };
    },
    close() {},
  };
};
