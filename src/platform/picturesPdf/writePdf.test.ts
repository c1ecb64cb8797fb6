/*
 * Reads the written bytes back as Latin-1, where one character is one byte, so that string
 * positions equal file offsets.
 */
import { writePdf } from './writePdf';

const page = { width: 612, height: 792 };

// The bytes above 127 would shift every later offset if they were written as UTF-8. Nine pages
// need 2 + 27 = 29 objects.
test('nine pictures make nine pages, and every object lies where the table says', () => {
  const picture = { base64: btoa('\xff\xd8 \xe9 endobj'), width: 1800, height: 1350 };
  const pdf = Buffer.from(writePdf(Array(9).fill(picture), page)).toString('latin1');
  expect(pdf.match(/\/Type \/Page /g)).toHaveLength(9);

  const table = pdf.slice(Number(/startxref\n(\d+)/.exec(pdf)![1]));
  const starts = [...table.matchAll(/^(\d{10}) 00000 n /gm)].map(([, start]) => Number(start));
  expect(starts).toHaveLength(2 + 9 * 3);
  starts.forEach((start, index) => {
    expect(pdf.slice(start)).toMatch(new RegExp(`^${index + 1} 0 obj\n`));
  });
});

// The second picture fits unscaled: (612 - 212) / 2 = 200 and (792 - 192) / 2 = 300.
test.each([
  ['shrinks to fit', { width: 1224, height: 792 }, '612.00 0.00 0.00 396.00 0.00 198.00 cm'],
  ['keeps its own size', { width: 212, height: 192 }, '212.00 0.00 0.00 192.00 200.00 300.00 cm'],
])('a picture %s in the middle of its page', (_, size, placement) => {
  const pdf = Buffer.from(writePdf([{ base64: '', ...size }], page)).toString('latin1');
  expect(pdf).toContain(placement);
});
