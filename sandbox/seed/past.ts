import { DAY_MS } from '../world/clock';
import type { World } from '../world/createWorld';

/** Lets something happen in the past, through the same functions as today. */
export function daysAgo(world: World, days: number, happen: () => void) {
  world.clock.setOffset(-days * DAY_MS);
  happen();
  world.clock.setOffset(0);
}

export const inDays = (world: World, days: number) => world.clock.isoIn(days * DAY_MS);
