export type EncodedPicture = { uri: string; width: number; height: number; base64?: string };

/** In whole pixels of the picture as it is seen. */
export type CropRect = { originX: number; originY: number; width: number; height: number };

export type Shape = {
  crop?: CropRect;
  /** One side keeps the proportions, those of `crop` if given. */
  resizeTo?: { width: number } | { height: number };
};

export type OpenedPicture = {
  /** In pixels, the right way up. */
  readonly width: number;
  readonly height: number;
  /** Writes a JPEG file, in which transparent parts are black. */
  saveJpeg(options: Shape & { quality: number; withBase64?: boolean }): Promise<EncodedPicture>;
  savePng(options: Shape): Promise<EncodedPicture>;
  /** Frees the decoded picture, which may take up a lot of memory. */
  close(): void;
};

export type OpenPicture = (uri: string) => Promise<OpenedPicture>;
