// Looks for money that moves twice, is lost or stuck, on every way out of the wallet: random taps, restarts,
// refusals, lost and altered answers, storage failures and changes of the account, interleaved at random.
// Every seed is repeatable:
//   npx tsx bench/paymentRaces.ts [--count 100000] [--seed 1]
// With --count 1 it also tells what happened, step by step.
import { findPurchaseRace } from '../src/cards/purchase/findPurchaseRace.testing';
import { findTicketRace } from '../src/cards/tickets/findTicketRace.testing';
import { findPaymentRace } from '../src/transfers/findPaymentRace.testing';
import { findMerchantOrderRace } from '../src/transfers/transfer/payment/findMerchantOrderRace.testing';
import { isTold, searchSeeds } from './searchSeeds';

const searches = {
  'wallet and chats': findPaymentRace,
  'merchants in chats': findMerchantOrderRace,
  purchases: findPurchaseRace,
  tickets: findTicketRace,
};

void searchSeeds(async (seed) => {
  for (const [name, findRace] of Object.entries(searches)) {
    if (isTold) console.log(`--- ${name}`);
    const race = await findRace(seed, isTold ? console.log : undefined);
    if (race) return `${name}: ${race}`;
  }
});
