import { MEDIA_MAX_WIDTH } from '@/ui/media/frames';

export const GRID_GAP = 6;
const MAX_HEIGHT = 420;

export const columnsFor = (count: number) => (count === 2 || count === 4 ? 2 : 3);

/** A tile is a third of the width also where only two stand side by side. */
export function gridSizes(containerWidth: number, count: number) {
  const width = Math.max(1, Math.min(containerWidth, MEDIA_MAX_WIDTH));
  const tile = Math.max(1, Math.floor((width - 2 * GRID_GAP) / 3));
  const columns = columnsFor(count);
  return { width: count === 1 ? width : tile * columns + GRID_GAP * (columns - 1), tile };
}

/** The tile of a lone picture, which shows all of it. */
export function singleImageTileSize(width: number, aspect: number) {
  const shape = Number.isFinite(aspect) && aspect > 0 ? aspect : 1;
  const height = Math.min(width / shape, MAX_HEIGHT, width * 1.3);
  return { width: Math.min(width, height * shape), height };
}
