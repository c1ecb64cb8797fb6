import { printToFileAsync } from 'expo-print';

import { picturesHtml } from './picturesHtml';
import type { PrintPicturesPdf } from './types';

export type * from './types';

export const printPicturesPdf: PrintPicturesPdf = async (pictures, page) =>
  (await printToFileAsync({ html: picturesHtml(pictures, page), ...page })).uri;
