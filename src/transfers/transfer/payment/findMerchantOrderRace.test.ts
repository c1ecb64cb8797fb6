/*
 * Runs the schedules of seeds 1 to 1000 and stops at the first broken rule, naming its seed.
 */
import { findMerchantOrderRace } from './findMerchantOrderRace.testing';

test('no schedule pays a merchant in a chat twice, or denies a payment that was made', async () => {
  for (let seed = 1; seed <= 1000; seed += 1) {
    const race = await findMerchantOrderRace(seed);
    if (race) throw new Error(`Seed ${seed}: ${race}`);
  }
});
