// Looks for chat messages that get lost or stand in a room twice. Every seed is repeatable:
//   npx tsx bench/chatRaces.ts [--count 1000] [--seed 1]
// With --count 1 it also tells what happened, step by step.
import '../scripts/jest/polyfills';

import { findChatRace } from './findChatRace';
import { isTold, searchSeeds } from './searchSeeds';

// A request that was ended when nobody waited for it any more is no race.
process.on('unhandledRejection', (error) => {
  if ((error as Error | undefined)?.name !== 'AbortError') throw error;
});

void searchSeeds((seed) => findChatRace(seed, isTold ? console.log : undefined));
