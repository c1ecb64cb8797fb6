// Looks for chat messages that get lost or stand in a room twice. Every seed is repeatable:
//   npx tsx bench/chatRaces.ts [--count 1000] [--seed 1]
// With --count 1 it also tells what happened, step by step.
import '../scripts/jest/polyfills';

import { findChatRace } from './findChatRace';
import { isTold, searchSeeds } from './searchSeeds';

// The library asks for its rooms before it looks at the outcome, and ends requests that nobody waits for:
// neither is a race.
process.on('unhandledRejection', (error) => {
  const { name = '', httpStatus } = (error ?? {}) as { name?: string; httpStatus?: number };
  if (!['AbortError', 'ConnectionError'].includes(name) && !httpStatus) throw error;
});

void searchSeeds((seed) => findChatRace(seed, isTold ? console.log : undefined));
