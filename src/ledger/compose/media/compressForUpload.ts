import type { PickedPicture } from '@/platform/imagePicker';
import { openPicture } from '@/platform/pictureEncoder';

/** Of the longer side, in pixels. */
const IMAGE_MAX_EDGE = 1600;

export type ComposeImage = {
  uri: string;
  /** In pixels, where the system tells. */
  width?: number;
  height?: number;
  mimeType?: PickedPicture['mimeType'];
};

/** Writes a picked picture anew in a size that suits a post: as a JPEG file, unless it may be transparent. */
export async function compressForUpload<Picture extends ComposeImage>(
  image: Picture,
): Promise<Picture> {
  const { width = 0, height = 0 } = image;
  const isTooLarge = Math.max(width, height) > IMAGE_MAX_EDGE;
  const smaller = width >= height ? { width: IMAGE_MAX_EDGE } : { height: IMAGE_MAX_EDGE };
  const resizeTo = isTooLarge ? smaller : undefined;
  const picture = await openPicture(image.uri);
  try {
    const file = await (image.mimeType === 'image/png'
      ? picture.savePng({ resizeTo })
      : picture.saveJpeg({ quality: 0.7, resizeTo }));
    return { ...image, uri: file.uri, width: file.width, height: file.height };
  } finally {
    picture.close();
  }
}
