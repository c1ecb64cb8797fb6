import type { World } from '../world/createWorld';
import type { Account } from '../world/records';
import type { Answer, Incoming } from './messages';

/** One of the servers that the sandbox stands in for, with its own form of errors. */
export type Server = {
  answer(world: World, request: Incoming): Promise<Answer>;
  refusal(refusal: { status: number; errorCode?: string; message?: string }): Answer;
  whoAsks(world: World, request: Incoming): Account | undefined;
};
