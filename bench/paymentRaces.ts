// Looks for payments that are made twice, lost or stuck: random taps, restarts, lost and altered answers,
// storage failures and changes of the account, interleaved at random. Every seed is repeatable:
//   npx tsx bench/paymentRaces.ts [--count 100000] [--seed 1]
// With --count 1 it also tells what happened, step by step.
import { findPaymentRace } from '../src/transfers/findPaymentRace.testing';
import { isTold, searchSeeds } from './searchSeeds';

void searchSeeds((seed) => findPaymentRace(seed, isTold ? console.log : undefined));
