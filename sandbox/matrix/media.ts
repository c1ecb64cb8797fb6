import { randomBytes } from 'node:crypto';

import Jimp from 'jimp-compact';

import { refuse } from '../http/refuse';
import { SERVER_NAME } from '../world/rooms';
import type { Media, ServerState } from './serverState';

/** Keeps a file; the answer is the address that messages carry. */
export function storeMedia(state: ServerState, file: Media) {
  const id = randomBytes(12).toString('hex');
  state.media.set(id, file);
  return `mxc://${SERVER_NAME}/${id}`;
}

export function findMedia(state: ServerState, serverName: string, id: string): Media {
  const file = serverName === SERVER_NAME ? state.media.get(id) : undefined;
  return file ?? refuse(404, 'No such file', 'M_NOT_FOUND');
}

type Size = { width: number; height: number };

/** Fits a picture into a size. Small ones stay as they are, and so do files that are no pictures. */
export async function scaleDown(file: Media, most: Size): Promise<Media> {
  const picture = await Jimp.read(file.bytes).catch(() => null);
  if (!picture || (picture.getWidth() <= most.width && picture.getHeight() <= most.height)) {
    return file;
  }
  picture.scaleToFit(most.width, most.height);
  return { type: file.type, bytes: await picture.getBufferAsync(file.type) };
}
