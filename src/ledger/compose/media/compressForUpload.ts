import { openPicture } from '@/platform/pictureEncoder';

/** Of the longer side, in pixels. */
export const IMAGE_MAX_EDGE = 1600;

export type ComposeImage = {
  uri: string;
  /** In pixels, where the system tells. */
  width?: number;
  height?: number;
};

/** Writes a picked picture anew as a JPEG file of a size that suits a post. */
export async function compressForUpload<Picture extends ComposeImage>(
  image: Picture,
): Promise<Picture> {
  const { width = 0, height = 0 } = image;
  const isTooLarge = Math.max(width, height) > IMAGE_MAX_EDGE;
  const resizeTo = width >= height ? { width: IMAGE_MAX_EDGE } : { height: IMAGE_MAX_EDGE };
  const picture = await openPicture(image.uri);
  try {
    const file = await picture.saveJpeg({
      quality: 0.7,
      resizeTo: isTooLarge ? resizeTo : undefined,
    });
    return { ...image, uri: file.uri, width: file.width, height: file.height };
  } finally {
    picture.close();
  }
}
