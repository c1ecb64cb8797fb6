import type { PdfPage, PdfPicture } from './types';

/** The document that the phone prints to a PDF. */
export const picturesHtml = (pictures: PdfPicture[], { width, height }: PdfPage) => `<!doctype html>
<html>
<head>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>
@page { size: ${width}px ${height}px; margin: 0; }
body { margin: 0; padding: 0; }
section {
  width: ${width}px;
  height: ${height}px;
  display: flex;
  align-items: center;
  justify-content: center;
  overflow: hidden;
  page-break-after: always;
}
section:last-child { page-break-after: auto; }
img { max-width: ${width}px; max-height: ${height}px; object-fit: contain; }
</style>
</head>
<body>${pictures
  .map(({ base64 }) => `<section><img src="data:image/jpeg;base64,${base64}"></section>`)
  .join('')}</body>
</html>`;
