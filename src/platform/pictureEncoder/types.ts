export type EncodedPicture = { uri: string; width: number; height: number; base64?: string };

export type OpenedPicture = {
  /** In pixels, the right way up. */
  readonly width: number;
  readonly height: number;
  /** Writes a JPEG file. A `resizeTo` with one side keeps the proportions. */
  saveJpeg(options: {
    quality: number;
    resizeTo?: { width: number } | { height: number };
    withBase64?: boolean;
  }): Promise<EncodedPicture>;
  /** Frees the decoded picture, which may take up a lot of memory. */
  close(): void;
};

export type OpenPicture = (uri: string) => Promise<OpenedPicture>;
