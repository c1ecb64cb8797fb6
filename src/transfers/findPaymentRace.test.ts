import { findPaymentRace } from './findPaymentRace.testing';

// `npx tsx bench/paymentRaces.ts` tries many more, and tells what happened under one seed.
test('no schedule of taps, restarts and failures pays twice, loses a payment or locks the account', async () => {
  for (let seed = 1; seed <= 1000; seed += 1) {
    const race = await findPaymentRace(seed);
    if (race) throw new Error(`Seed ${seed}: ${race}`);
  }
});
