import { drawPicture } from '../pictures/drawPicture';
import type { World } from './createWorld';

/** An uploaded file, or a picture of the seed world, which is drawn when somebody looks at it. */
export function findMedia(world: World, id: string): { type: string; bytes: Buffer } | undefined {
  const uploaded = world.media.get(id);
  if (uploaded) return uploaded;
  const picture = drawPicture(id);
  return picture === undefined ? undefined : { type: 'image/svg+xml', bytes: Buffer.from(picture) };
}
