/*
 * Plays 1000 seeded schedules and names the seed of the first that breaks a rule.
 */
import { findPurchaseRace } from './findPurchaseRace.testing';

test('no schedule buys a Token twice, or denies a purchase that was made', async () => {
  for (let seed = 1; seed <= 1000; seed += 1) {
    const race = await findPurchaseRace(seed);
    if (race) throw new Error(`Seed ${seed}: ${race}`);
  }
});
