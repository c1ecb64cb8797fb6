/*
 * Runs both exports against a pretend phone that keeps its files in a set, so each test can tell
 * what was left behind. The fake dependencies note what was asked, saved and shared, and their
 * addresses show which step made a file. The tests cover the good paths, the resizing for the PDF,
 * refusals before any work, and clean-up after a failure.
 */
import { createPictureExport } from './createPictureExport';

const jpeg = (uri: string) => `jpeg of ${uri}`;

function setUp({ allowsPhotos = true, canShare = true, width = 800, height = 600 } = {}) {
  // `files` holds the files that exist now, while the lists keep everything that happened, in
  // order.
  const device = {
    files: new Set<string>(),
    photos: [] as string[],
    sizes: [] as unknown[],
    shared: [] as string[],
    asked: [] as string[],
    // A test can replace this to look at the files at the very moment of sharing.
    onShare: () => {},
  };
  const save = (uri: string) => {
    device.files.add(uri);
    return uri;
  };
  let pdfs = 0;
  const exports = createPictureExport({
    photoLibrary: {
      async requestAddPermission() {
        device.asked.push('permission');
        return allowsPhotos;
      },
      addPhoto: async (uri) => void device.photos.push(uri),
    },
    fileSharing: {
      async isAvailable() {
        device.asked.push('sharing');
        return canShare;
      },
      async share({ uri }) {
        device.shared.push(uri);
        device.onShare();
      },
    },
    temporaryFiles: {
      createFolder: () => {
        // Known to this folder alone, so `remove` deletes its downloads but not JPEGs or PDFs,
        // which the export has to delete itself.
        const copies: string[] = [];
        return {
          async download(url, fileName) {
            // Fails before anything is stored, like a download that brings no file.
            if (url.includes('missing')) throw new Error('404');
            copies.push(save(fileName));
            return fileName;
          },
          remove: () => copies.forEach((copy) => device.files.delete(copy)),
        };
      },
      deleteFile: (uri) => void device.files.delete(uri),
      hasFile: (uri) => device.files.has(uri),
    },
    openPicture: async (uri) => ({
      width,
      height,
      async saveJpeg({ resizeTo }) {
        // Noted even when it is `undefined`, which is how a test sees that no resizing was asked
        // for.
        device.sizes.push(resizeTo);
        return { uri: save(jpeg(uri)), base64: 'data', width, height };
      },
      // Rejects, so an export that chose PNG would fail its test.
      savePng: () => Promise.reject(new Error('no')),
      close() {},
    }),
    printPicturesPdf: async () => save(`pdf ${(pdfs += 1)}`),
  });
  return { ...exports, device };
}

// The names show how the extension is found: "PNG" before a query becomes "png", and an address
// without one gets "jpg".
test('saves a picture as a JPEG and leaves nothing behind', async () => {
  const { saveCurrentImage, device } = setUp();
  await saveCurrentImage('https://host/photo.PNG?size=large');
  await saveCurrentImage('https://host/photo');
  expect(device.photos).toEqual([jpeg('source-0.png'), jpeg('source-0.jpg')]);
  expect(device.files.size).toBe(0);
});

test('a shared PDF stays until the next export, its pictures go at once', async () => {
  const { exportImagesPdf, device } = setUp();
  // While sharing, the new PDF must be the only file: downloads, page JPEGs and the previous PDF
  // are gone by then.
  device.onShare = () => expect([...device.files]).toEqual(device.shared.slice(-1));
  await exportImagesPdf(['https://host/a.jpg', 'data:image/png;base64,AA']);
  expect([...device.files]).toEqual(['pdf 1']);
  await exportImagesPdf(['file:///b.jpg']);
  expect([...device.files]).toEqual(['pdf 2']);
  // Two checks inside `onShare` and two after the exports; without the count, a share that was
  // never called would go unnoticed.
  expect.assertions(4);
});

// The longer side is brought down to 1800 and named alone; a picture within that limit is left at
// its size.
test.each([
  [4000, 3000, { width: 1800 }],
  [1000, 3000, { height: 1800 }],
  [1200, 800, undefined],
])('a picture of %i by %i enters the PDF resized to %p', async (width, height, resizeTo) => {
  const { exportImagesPdf, device } = setUp({ width, height });
  await exportImagesPdf(['file:///a.jpg']);
  expect(device.sizes).toEqual([resizeTo]);
});

describe('refuses', () => {
  const picture = 'https://host/a.jpg';
  // One bad source among good ones refuses the whole export.
  test.each([
    ['no picture', []],
    ['ten pictures', Array<string>(10).fill(picture)],
    ['a source of another kind', [picture, 'content://media/1']],
    ['a GIF as data', ['data:image/gif;base64,AA']],
  ])('%s, before it asks the phone for anything', async (_, uris) => {
    const { exportImagesPdf, device } = setUp();
    await expect(exportImagesPdf(uris)).rejects.toMatchObject({ code: 'invalid' });
    expect(device.asked).toEqual([]);
  });

  test('where the phone refuses', async () => {
    const { saveCurrentImage, exportImagesPdf, device } = setUp({
      allowsPhotos: false,
      canShare: false,
    });
    await expect(saveCurrentImage(picture)).rejects.toMatchObject({ code: 'permission' });
    await expect(exportImagesPdf([picture])).rejects.toMatchObject({ code: 'unavailable' });
    expect(device.files.size).toBe(0);
  });
});

// The first picture is downloaded and converted before the second fails, so there is something to
// clean up.
test('a failure half-way leaves nothing behind', async () => {
  const { exportImagesPdf, device } = setUp();
  const failing = exportImagesPdf(['https://host/a.jpg', 'https://host/missing.jpg']);
  await expect(failing).rejects.toThrow('404');
  expect(device.files.size).toBe(0);
});
