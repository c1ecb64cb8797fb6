import { expect, type Locator, type Page } from '@playwright/test';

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

/** What a camera sees of a code, once that is drawn and its logo is there. */
export async function photograph(code: Locator) {
  await code.locator('path').waitFor({ state: 'attached' }); // a wheel has circles
  for (const logo of await code.locator('img').all()) {
    await expect(logo).toHaveJSProperty('complete', true);
  }
  return code.screenshot();
}

/** Holds a code of another screen before the camera; the app's own decoder has to read it. */
export async function holdPicture(page: Page, code: Locator) {
  const picture = (await photograph(code)).toString('base64');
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
