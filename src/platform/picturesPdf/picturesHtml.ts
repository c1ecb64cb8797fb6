import type { PdfPage, PdfPicture } from './types';

/** The document that the phone prints to a PDF. A CSS pixel is smaller than a point, so all is in points. */
export const picturesHtml = (pictures: PdfPicture[], { width, height }: PdfPage) => `<!doctype html>
<html>
<head>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>
@page { size: ${width}pt ${height}pt; margin: 0; }
body { margin: 0; padding: 0; }
section {
  width: ${width}pt;
  height: ${height}pt;
  display: flex;
  align-items: center;
  justify-content: center;
  overflow: hidden;
  page-break-after: always;
}
section:last-child { page-break-after: auto; }
img { max-width: 100%; max-height: 100%; object-fit: contain; }
</style>
</head>
<body>${pictures
  .map(
    (picture) =>
      `<section><img style="width: ${picture.width}pt" src="data:image/jpeg;base64,${picture.base64}"></section>`,
  )
  .join('')}</body>
</html>`;
