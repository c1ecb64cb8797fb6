export type VideoCompressor = {
  /** Gives the address of a smaller file. Browsers can't do that: there it always fails. */
  compress(
    uri: string,
    options: {
      /** Of the longer side, in pixels. */
      maxSize: number;
      /** From 0 to 1. */
      onProgress: (fraction: number) => void;
      /** Receives the function that stops it; `compress` then fails. */
      onStart: (stop: () => void) => void;
    },
  ): Promise<string>;
  /** The first picture of a video, as a JPEG file. */
  takeStill(uri: string): Promise<string>;
};
