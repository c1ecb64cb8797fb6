/*
 * Scales a large picture down to a JPEG and returns the size that the encoder reports; small ones
 * pass through untouched.
 */
import type { PickedPicture } from '@/platform/imagePicker';
import { openPicture } from '@/platform/pictureEncoder';

const LONGEST_SIDE = 1600;

type Picture = Pick<PickedPicture, 'uri' | 'width' | 'height' | 'mimeType'>;

/** The picture with no side above 1600 pixels; as it was when it can't be encoded. */
export async function shrinkPicture(picture: Picture): Promise<Picture> {
  const { uri, width, height } = picture;
  if (Math.max(width, height) <= LONGEST_SIDE) return picture;
  try {
    const opened = await openPicture(uri);
    // Names just the longer side: 3000 by 4000 asks for `height: 1600`.
    const resizeTo = width >= height ? { width: LONGEST_SIDE } : { height: LONGEST_SIDE };
    // Closes the picture after a failed save, too.
    const jpeg = await opened.saveJpeg({ quality: 0.7, resizeTo }).finally(opened.close);
    return { uri: jpeg.uri, width: jpeg.width, height: jpeg.height, mimeType: 'image/jpeg' };
  } catch {
    return picture;
  }
}
