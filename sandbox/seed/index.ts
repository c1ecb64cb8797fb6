import { createWorld } from '../world/createWorld';
import { seedMerchants } from './merchants';
import { seedPeople } from './people';
import { seedTokens } from './tokens';

/** The demo world. Ids follow from names and times from the start, so every start gives the same one. */
export function seedWorld() {
  const world = createWorld();
  seedPeople(world);
  seedMerchants(world);
  seedTokens(world);
  return world;
}
