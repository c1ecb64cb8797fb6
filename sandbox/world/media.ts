import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { drawPicture } from '../pictures/drawPicture';
import type { World } from './createWorld';

/** An uploaded file, or a picture of the seed world, which is drawn when somebody looks at it. */
export function findMedia(world: World, id: string): { type: string; bytes: Buffer } | undefined {
  const uploaded = world.media.get(id);
  if (uploaded) return uploaded;
  if (id === 'sunrise.mp4') {
    return { type: 'video/mp4', bytes: readFileSync(join(__dirname, '../pictures/sunrise.mp4')) };
  }
  const picture = drawPicture(id);
  return picture === undefined ? undefined : { type: 'image/svg+xml', bytes: Buffer.from(picture) };
}
