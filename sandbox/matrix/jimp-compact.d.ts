/**
 * Declares the few calls of `jimp-compact` that scaling a picture down needs.
 */
declare module 'jimp-compact' {
  type Picture = {
    getWidth(): number;
    getHeight(): number;
    scaleToFit(width: number, height: number): void;
    getBufferAsync(type: string): Promise<Buffer>;
  };
  const Jimp: { read(bytes: Buffer): Promise<Picture> };
  export default Jimp;
}
