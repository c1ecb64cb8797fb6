import { createWorld } from '../world/createWorld';
import { withRepeatableIds } from '../world/ids';
import { seedConversations } from './conversations';
import { seedFriends } from './friends';
import { seedHistory } from './history';
import { seedLedger } from './ledger';
import { seedMemberships } from './memberships';
import { seedMerchants } from './merchants';
import { seedOffers } from './offers';
import { seedPeople } from './people';
import { seedEvents } from './tickets';
import { seedTokens } from './tokens';

const seeds = [
  seedPeople,
  seedMerchants,
  seedTokens,
  seedFriends,
  seedHistory,
  seedOffers,
  seedEvents,
  seedMemberships,
  seedLedger,
  seedConversations,
];

/** The demo world. Ids follow from names and times from the start, so every start gives the same one. */
export function seedWorld() {
  const world = createWorld();
  const { settleMs } = world.settings;
  world.settings.settleMs = null; // what happened in the past is settled by hand
  withRepeatableIds(() => seeds.forEach((seed) => seed(world)));
  world.settings.settleMs = settleMs;
  return world;
}
