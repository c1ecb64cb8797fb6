const MAX_SHAPES = 100;

const shapes = new Map<string, number>();

/** Width by height of a picture that was shown before: its frame then needn't jump. */
export const knownShape = (uri: string) => shapes.get(uri);

/** Gives the shape of a picture, or nothing when its size makes no sense. */
export function rememberShape(uri: string, width: number, height: number): number | undefined {
  const shape = width / height;
  if (!(width > 0 && height > 0 && Number.isFinite(shape) && shape > 0)) return undefined;
  shapes.set(uri, shape);
  const [oldest] = shapes.keys();
  if (shapes.size > MAX_SHAPES && oldest !== undefined) shapes.delete(oldest);
  return shape;
}
