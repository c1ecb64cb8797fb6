import { sizeInPixels } from './sizeInPixels';
import type { TakeViewPicture } from './types';

async function dataUriOf(url: string) {
  const file = await (await fetch(url)).blob();
  return new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}

/** What is still on its way, like the code of a drawing, says that it is busy. */
async function untilDrawn(view: HTMLElement) {
  while (view.querySelector('[aria-busy="true"]')) {
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

/**
 * The painter copies the view into a document of its own, where no service worker answers for its pictures:
 * they have to bring their content along. Gives the way back.
 */
async function embedPictures(view: HTMLElement) {
  const pictures = [...view.querySelectorAll('img')].map((element) => ({
    element,
    url: element.src,
  }));
  await Promise.all(
    pictures.map(async ({ element, url }) => {
      element.src = await dataUriOf(url).catch(() => url); // the picture may do without it
      await element.decode().catch(() => {});
    }),
  );
  return () => pictures.forEach(({ element, url }) => (element.src = url));
}

export const takeViewPicture: TakeViewPicture = async (view, { widthPx } = {}) => {
  const { captureRef } = await import('react-native-view-shot'); // with a painter of web pages in it
  const element = view as unknown as HTMLElement;
  await untilDrawn(element);
  const size = await sizeInPixels(view, widthPx);
  const restore = await embedPictures(element);
  try {
    return await captureRef(view, { format: 'png', quality: 1, result: 'data-uri', ...size });
  } finally {
    restore();
  }
};
