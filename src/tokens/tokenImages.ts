import type { ContentImage } from '@/services/api/types';

/** Anything with pictures: a held Token, a recommendation, a card in the Ledger. */
export type Pictured = {
  imageUrl?: string | null;
  contentImages?: readonly (ContentImage | null)[] | null;
};

export const MAX_CARD_GRID_IMAGES = 9;

// Each place prefers another cut of a picture, so each has an order of its own.

export function sortContentImages(images: Pictured['contentImages']): ContentImage[] {
  const listed = Array.isArray(images) ? images.filter((image) => !!image) : [];
  return listed.sort((a, b) => a.sortOrder - b.sortOrder);
}

/** For an avatar or a list row. */
export function resolveTokenImageUrl({ imageUrl, contentImages }: Pictured): string {
  const [first] = sortContentImages(contentImages);
  return imageUrl || first?.wideUrl || first?.url || '';
}

/** For the centre of a payment code. */
export function tokenQrLogoUrl({ imageUrl, contentImages }: Pictured): string {
  const [first] = sortContentImages(contentImages);
  return imageUrl || first?.squareUrl || first?.url || first?.wideUrl || '';
}

/** For a grid of thumbnails. */
export const cardGridImages = ({ imageUrl, contentImages }: Pictured): string[] =>
  firstPictures(
    imageUrl,
    sortContentImages(contentImages).map(({ squareUrl, url }) => squareUrl || url),
  );

/** For the artwork of a card. */
export const cardArtworkImages = ({ imageUrl, contentImages }: Pictured): string[] =>
  firstPictures(
    imageUrl,
    sortContentImages(contentImages).map(
      ({ url, wideUrl, squareUrl }) => url || wideUrl || squareUrl,
    ),
  );

const firstPictures = (main: string | null | undefined, others: (string | undefined)[]) =>
  [main, ...others].filter((url) => !!url).slice(0, MAX_CARD_GRID_IMAGES) as string[];

/** Rows of three; four pictures stand two by two. */
export function gridRowsFor<Picture>(pictures: readonly Picture[]): Picture[][] {
  const width = pictures.length === 4 ? 2 : 3;
  const rows = Math.ceil(pictures.length / width);
  return Array.from({ length: rows }, (_, row) => pictures.slice(row * width, (row + 1) * width));
}
