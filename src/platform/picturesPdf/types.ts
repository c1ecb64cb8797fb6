/** A JPEG with its size in pixels. */
export type PdfPicture = { base64: string; width: number; height: number };

/** In points. */
export type PdfPage = { width: number; height: number };

/** One picture a page, in the middle; large ones shrink to fit. Gives the address of the file. */
export type PrintPicturesPdf = (pictures: PdfPicture[], page: PdfPage) => Promise<string>;
