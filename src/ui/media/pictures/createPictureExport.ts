/*
 * Saves one picture to the photo library or shares several as a PDF, using only the platform
 * services passed in. Both exports check their sources before they ask the phone, then copy web
 * pictures into a temporary folder, open each copy and write it as a JPEG. The folder goes in a
 * `finally`, so it is removed after a failure too. Only a PDF that was offered for sharing
 * outlives its export, in a list that the next PDF export empties.
 */
import type { PhotoLibrary } from '@/platform/photoLibrary';
import type { OpenedPicture, OpenPicture } from '@/platform/pictureEncoder';
import type { PdfPicture, PrintPicturesPdf } from '@/platform/picturesPdf';
import type { FileSharing } from '@/platform/shareFile';
import type { TemporaryFiles, TemporaryFolder } from '@/platform/temporaryFiles';

import { ImageExportError } from './ImageExportError';

const MAX_PAGES = 9;
const PAGE = { width: 612, height: 792 };
/**
 * The limit for a page's longer side in pixels; smaller pictures are not enlarged.
 */
const MAX_SIDE = 1800;
const PAGE_QUALITY = 0.88;

/**
 * Data addresses must be base64 and JPEG, PNG or WebP; for web and file addresses the type is not
 * checked here.
 */
const EXPORTABLE = /^(https?:\/\/|file:\/\/|data:image\/(jpeg|png|webp);base64,)/i;
/**
 * The extension must end the address or stand before "?" or "#", so "a.png/view" doesn't count as
 * a PNG.
 */
const PICTURE_EXTENSION = /\.(jpe?g|png|webp|gif|heic)(?=[?#]|$)/i;

function checkSource(uri: string) {
  if (!EXPORTABLE.test(uri)) throw new ImageExportError('invalid', 'Unsupported image source');
}

/** The file's extension for a download; "jpg" when the address doesn't tell. */
const extensionOf = (url: string) => PICTURE_EXTENSION.exec(url)?.[1]?.toLowerCase() ?? 'jpg';

type Dependencies = {
  photoLibrary: PhotoLibrary;
  fileSharing: FileSharing;
  temporaryFiles: TemporaryFiles;
  openPicture: OpenPicture;
  printPicturesPdf: PrintPicturesPdf;
};

export function createPictureExport({
  photoLibrary,
  fileSharing,
  temporaryFiles,
  openPicture,
  printPicturesPdf,
}: Dependencies) {
  // The app that a PDF was shared with may still be reading it; the next export deletes it.
  const sharedPdfs: string[] = [];

  function createFolder() {
    // Keeps two folders apart that are made in the same millisecond.
    const digits = Math.random().toString(36).slice(2);
    return temporaryFiles.createFolder(`image-export-${Date.now()}-${digits}`);
  }

  const localCopy = async (uri: string, folder: TemporaryFolder, number: number) =>
    /^https?:/i.test(uri) ? folder.download(uri, `source-${number}.${extensionOf(uri)}`) : uri;

  // Opens a picture for the length of one `save`. The `await` in the return matters: without it,
  // `finally` would close the picture while it is still being written.
  async function encode<Encoded>(uri: string, save: (picture: OpenedPicture) => Promise<Encoded>) {
    const picture = await openPicture(uri);
    try {
      return await save(picture);
    } finally {
      picture.close();
    }
  }

  async function savePage(picture: OpenedPicture): Promise<PdfPicture> {
    const { width, height } = picture;
    // Written as a negation so that NaN is refused along with zero and negative sizes.
    if (!(width > 0 && height > 0)) throw new Error('Image has invalid dimensions');
    // 4000 by 3000 gives a width of 1800, 1000 by 3000 a height of 1800; a square goes by its
    // width.
    const longSide = width >= height ? { width: MAX_SIDE } : { height: MAX_SIDE };
    const page = await picture.saveJpeg({
      quality: PAGE_QUALITY,
      resizeTo: Math.max(width, height) > MAX_SIDE ? longSide : undefined,
      withBase64: true,
    });
    temporaryFiles.deleteFile(page.uri); // the PDF takes the text
    if (!page.base64) throw new Error('Image conversion returned no data');
    return { base64: page.base64, width: page.width, height: page.height };
  }

  return {
    /** Puts one picture into the photo library, as a JPEG. */
    async saveCurrentImage(uri: string) {
      checkSource(uri);
      if (!(await photoLibrary.requestAddPermission())) {
        throw new ImageExportError('permission', 'Photo library permission denied');
      }
      const folder = createFolder();
      try {
        const copy = await localCopy(uri, folder, 0);
        const photo = await encode(copy, (picture) => picture.saveJpeg({ quality: 1 }));
        // The JPEG lies outside the folder's care, so it is deleted here, whether or not the
        // library took it.
        try {
          await photoLibrary.addPhoto(photo.uri, 'picture.jpg');
        } finally {
          temporaryFiles.deleteFile(photo.uri);
        }
      } finally {
        folder.remove();
      }
    },

    /** Shares one to nine pictures as a PDF, each on a page of its own. */
    async exportImagesPdf(uris: string[]) {
      if (uris.length < 1 || uris.length > MAX_PAGES) {
        throw new ImageExportError('invalid', 'PDF requires one to nine images');
      }
      uris.forEach(checkSource);
      if (!(await fileSharing.isAvailable())) {
        throw new ImageExportError('unavailable', 'File export is unavailable');
      }
      // `splice(0)` empties the list while handing over its entries, so no PDF is deleted twice.
      // `deleteFile` is passed on its own and must work without its object as `this`.
      sharedPdfs.splice(0).forEach(temporaryFiles.deleteFile);
      const folder = createFolder();
      let pdf: string;
      try {
        const pages: PdfPicture[] = [];
        // One after another: each picture is closed before the next one opens, and the pages keep
        // the order of `uris`.
        for (const [number, uri] of uris.entries()) {
          pages.push(await encode(await localCopy(uri, folder, number), savePage));
        }
        pdf = await printPicturesPdf(pages, PAGE);
      } finally {
        folder.remove();
      }
      try {
        await fileSharing.share({
          uri: pdf,
          mimeType: 'application/pdf',
          fileName: 'pictures.pdf',
        });
      } finally {
        // Also after a failed share, so the PDF is still deleted by the next export.
        sharedPdfs.push(pdf);
      }
    },
  };
}
