import { randomBytes } from 'node:crypto';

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
