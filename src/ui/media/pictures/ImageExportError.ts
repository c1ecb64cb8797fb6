export type ImageExportErrorCode = 'invalid' | 'permission' | 'unavailable';

/** A failure that people can do something about, or that the caller caused. */
export class ImageExportError extends Error {
  override name = 'ImageExportError';

  constructor(
    readonly code: ImageExportErrorCode,
    message: string,
  ) {
    super(message);
  }
}
