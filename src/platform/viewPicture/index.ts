/*
 * Captures a view as a PNG. With `widthPx` 1080, a view drawn 360 by 200 comes out 1080 by 600.
 */
import { captureRef } from 'react-native-view-shot';

import { sizeInPixels } from './sizeInPixels';
import type { TakeViewPicture } from './types';

export const takeViewPicture: TakeViewPicture = async (view, { widthPx } = {}) =>
  captureRef(view, { format: 'png', quality: 1, ...(await sizeInPixels(view, widthPx)) });
