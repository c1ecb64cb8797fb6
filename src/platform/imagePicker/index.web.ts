import { createImagePicker } from './createImagePicker';
import type { ImagePicker } from './types';

export type * from './types';

export const imagePicker: ImagePicker = createImagePicker({
  isPng: ({ mimeType }) => mimeType === 'image/png',
  durationUnitMs: 1000,
});
