/*
 * Plays one thousand seeded schedules and stops at the first that reports a broken rule, so that
 * its seed can be played again.
 */
import { findTicketRace } from './findTicketRace.testing';

test('no schedule pays for a ticket twice, or denies a payment that was made', async () => {
  for (let seed = 1; seed <= 1000; seed += 1) {
    const race = await findTicketRace(seed);
    if (race) throw new Error(`Seed ${seed}: ${race}`);
  }
});
