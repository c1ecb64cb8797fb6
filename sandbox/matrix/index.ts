/*
 * Connects a world's homeserver to the sandbox: it finds the account that a request belongs to,
 * then hands the request to the homeserver for its answer.
 */
import type { Server } from '../http/server';
import type { World } from '../world/createWorld';
import { matrixUserOf } from '../world/rooms';
import { matrixRefusal } from './createHomeserver';

const accountOf = ({ accounts }: World, userId: string | undefined) =>
  userId === undefined ? undefined : accounts.find((one) => matrixUserOf(one) === userId);

/** The chat server's place in the sandbox. */
export const matrix: Server = {
  refusal: matrixRefusal,
  whoAsks: (world, request) => accountOf(world, world.rooms.homeserver.whoAsks(request)),
  answer(world, request) {
    const { homeserver } = world.rooms;
    const account = matrix.whoAsks(world, request);
    // Comes before `handle`, so the lock already holds when the homeserver answers this very
    // request.
    if (account?.closed) homeserver.lockUser(matrixUserOf(account), 'M_USER_DEACTIVATED');
    return homeserver.handle(request);
  },
};
