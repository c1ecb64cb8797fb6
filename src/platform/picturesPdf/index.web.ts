import type { PrintPicturesPdf } from './types';
import { writePdf } from './writePdf';

export type * from './types';

// A browser prints only to its own dialog, so the file is written here.
export const printPicturesPdf: PrintPicturesPdf = async (pictures, page) =>
  URL.createObjectURL(new Blob([writePdf(pictures, page)], { type: 'application/pdf' }));
