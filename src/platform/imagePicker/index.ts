import { createImagePicker } from './createImagePicker';
import type { ImagePicker } from './types';

export type * from './types';

export const imagePicker: ImagePicker = createImagePicker({
  // A picture may have been encoded anew: the address of the file tells what came out.
  isPng: ({ uri }) => /\.png(\?|$)/i.test(uri),
  durationUnitMs: 1,
});
