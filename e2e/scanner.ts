import type { Locator, Page } from '@playwright/test';

type Detect = (picture: unknown) => Promise<unknown>;
/** `decode` keeps the app's own `detect`. */
type Detector = { detect: Detect; decode?: Detect };
declare const BarcodeDetector: { prototype: Detector };

/** Holds a code with this text before the camera. */
export async function holdCode(page: Page, text: string) {
  await page.locator('video').waitFor();
  await page.evaluate((rawValue) => {
    const boundingBox = { x: 0, y: 0, width: 1, height: 1 };
    const code = { format: 'qr_code', rawValue, boundingBox, cornerPoints: [] };
    BarcodeDetector.prototype.detect = async () => [code];
  }, text);
}

/** Holds what another screen shows before the camera; the app's own decoder has to read it. */
export async function holdPicture(page: Page, shown: Locator) {
  const picture = (await shown.screenshot()).toString('base64');
  await page.locator('video').waitFor();
  await page.evaluate(async (address) => {
    const bitmap = await createImageBitmap(await (await fetch(address)).blob());
    const { prototype } = BarcodeDetector;
    const decode = (prototype.decode ??= prototype.detect);
    prototype.detect = function () {
      return decode.call(this, bitmap);
    };
  }, `data:image/png;base64,${picture}`);
}
