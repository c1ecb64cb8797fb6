/*
 * Serves stored media by the part of the path after '/media/', asks nobody who they are, and
 * answers an unknown file with a bare 404.
 */
import type { Server } from '../http/server';
import { findMedia } from '../world/media';

/** Pictures and videos, for anybody who knows their address. */
export const pictures: Server = {
  refusal: ({ status }) => ({ status }),
  whoAsks: () => undefined,
  async answer(world, { path }) {
    const file = findMedia(world, path.slice('/media/'.length));
    if (!file) return { status: 404 };
    const headers = { 'Cache-Control': 'max-age=3600' };
    return { status: 200, type: file.type, content: file.bytes, headers };
  },
};
