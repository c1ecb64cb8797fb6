/*
 * Checks which picture, and which cut of it, each place shows, and how a grid is split into rows.
 */
import {
  cardArtworkImages,
  cardGridImages,
  gridRowsFor,
  resolveTokenImageUrl,
  tokenQrLogoUrl,
} from './tokenImages';

/**
 * The url equals the id, so an expected 'second' means that the plain url was used.
 */
const image = (
  id: string,
  sortOrder: number,
  urls: { wideUrl?: string; squareUrl?: string } = {},
) => ({
  id,
  url: id,
  sortOrder,
  ...urls,
});

test('each place takes the cut that suits it', () => {
  const token = {
    imageUrl: '',
    contentImages: [
      image('second', 2),
      null,
      image('first', 1, { wideUrl: 'wide', squareUrl: 'square' }),
    ],
  };
  // 'first' leads by `sortOrder` although it is listed last, and null is dropped. 'second' has no
  // square cut, so the grid falls back to its url.
  expect({
    row: resolveTokenImageUrl(token),
    code: tokenQrLogoUrl(token),
    grid: cardGridImages(token),
    artwork: cardArtworkImages(token),
  }).toEqual({
    row: 'wide',
    code: 'square',
    grid: ['square', 'second'],
    artwork: ['first', 'second'],
  });
});

test('the main picture goes first, and nine fill a card', () => {
  const contentImages = Array.from({ length: 10 }, (_, index) => image(`${index}`, index));
  const pictured = { imageUrl: 'main', contentImages };
  // The main picture and eight of the ten others make nine.
  expect(cardArtworkImages(pictured)).toEqual(['main', ...'01234567']);
  expect(resolveTokenImageUrl(pictured)).toBe('main');
  expect(resolveTokenImageUrl({ contentImages: null })).toBe('');
});

test.each([
  [0, []],
  [2, [2]],
  [4, [2, 2]],
  [5, [3, 2]],
  [10, [3, 3, 3, 1]],
])('%i pictures stand in rows of %j', (count, rows) =>
  expect(gridRowsFor(Array(count).fill('picture')).map(({ length }) => length)).toEqual(rows),
);
