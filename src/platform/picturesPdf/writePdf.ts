/*
 * Builds a PDF in memory, one page for each picture. Text and JPEG data alike pass through strings
 * with one character per byte, and a running length gives the offset of every object. The table at
 * the end lists those offsets, so objects must be written in the order of their numbers.
 */
import type { PdfPage, PdfPicture } from './types';

/** A PDF reader decodes JPEG itself, so the pictures go in as they are. */
export function writePdf(pictures: PdfPicture[], page: PdfPage) {
  const parts: Uint8Array<ArrayBuffer>[] = [];
  const objectStarts: number[] = [];
  let length = 0;

  // Characters must stay below 256: the stream lengths count characters and hold only while each
  // becomes one byte.
  const bytesOf = (binary: string) => Uint8Array.from(binary, (char) => char.charCodeAt(0));
  function write(binary: string) {
    const bytes = bytesOf(binary);
    parts.push(bytes);
    length += bytes.length;
  }
  function writeObject(body: string) {
    // The start is noted before writing; the count after the push is the object's number.
    objectStarts.push(length);
    write(`${objectStarts.length} 0 obj\n${body}\nendobj\n`);
  }
  const stream = (entries: string, data: string) =>
    `<< ${entries} /Length ${data.length} >>\nstream\n${data}\nendstream`;

  // Objects 1 and 2 are the catalog and the list of pages; three follow for each page.
  const pageObject = (index: number) => 3 + index * 3;

  write('%PDF-1.4\n');
  writeObject('<< /Type /Catalog /Pages 2 0 R >>');
  const pageList = pictures.map((_, index) => `${pageObject(index)} 0 R`).join(' ');
  writeObject(`<< /Type /Pages /Count ${pictures.length} /Kids [${pageList}] >>`);
  pictures.forEach(({ base64, width, height }, index) => {
    const first = pageObject(index);
    // The 1 keeps small pictures from growing. At 1224 by 792 on a page of 612 by 792 the scale is
    // 0.5, which draws 612 by 396 with 198 below.
    const scale = Math.min(1, page.width / width, page.height / height);
    const [drawnWidth, drawnHeight] = [width * scale, height * scale];
    const left = (page.width - drawnWidth) / 2;
    const bottom = (page.height - drawnHeight) / 2;
    writeObject(
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${page.width} ${page.height}] ` +
        `/Resources << /XObject << /Picture ${first + 2} 0 R >> >> /Contents ${first + 1} 0 R >>`,
    );
    const placed = [drawnWidth, 0, 0, drawnHeight, left, bottom].map((value) => value.toFixed(2));
    writeObject(stream('', `q ${placed.join(' ')} cm /Picture Do Q`));
    writeObject(
      stream(
        `/Type /XObject /Subtype /Image /Width ${width} /Height ${height} ` +
          '/ColorSpace /DeviceRGB /BitsPerComponent 8 /Filter /DCTDecode',
        atob(base64),
      ),
    );
  });

  // Taken before the table is written, since startxref must point to its first byte.
  const tableStart = length;
  // The space before the line break brings each entry to the 20 bytes that the format demands.
  const entries = objectStarts.map((start) => `${String(start).padStart(10, '0')} 00000 n \n`);
  // Object 0 heads the list of free entries, hence one more than were written.
  write(`xref\n0 ${objectStarts.length + 1}\n0000000000 65535 f \n${entries.join('')}`);
  write(`trailer\n<< /Size ${objectStarts.length + 1} /Root 1 0 R >>\n`);
  write(`startxref\n${tableStart}\n%%EOF\n`);

  const file = new Uint8Array(length);
  let position = 0;
  for (const part of parts) {
    file.set(part, position);
    position += part.length;
  }
  return file;
}
