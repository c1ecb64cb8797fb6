import jsQR from 'jsqr';

/** Larger pictures take long to search, and their codes are still legible at this size. */
const MAX_SIDE_PX = 1200;

/** As much of the browsers' `BarcodeDetector` as the camera package uses. */
export class QrDetector {
  private readonly context = document
    .createElement('canvas')
    .getContext('2d', { willReadFrequently: true })!;

  async detect(picture: ImageBitmap) {
    const { canvas } = this.context;
    const scale = Math.min(1, MAX_SIDE_PX / Math.max(picture.width, picture.height));
    canvas.width = Math.round(picture.width * scale);
    canvas.height = Math.round(picture.height * scale);
    this.context.drawImage(picture, 0, 0, canvas.width, canvas.height);

    const { data, width, height } = this.context.getImageData(0, 0, canvas.width, canvas.height);
    const code = jsQR(data, width, height);
    if (!code) return [];
    // Nobody asks where in the picture the code lies.
    const boundingBox = { x: 0, y: 0, width: picture.width, height: picture.height };
    return [{ format: 'qr_code', rawValue: code.data, boundingBox, cornerPoints: [] }];
  }
}
