/*
 * Checks sums as strings, among them one too long for an exact number and inputs that count as
 * nothing.
 */
import { sumNominalBalances } from './sumNominalBalances';

test.each([
  [['1.5', '2.25'], '3.75'],
  [['1.50', '2.50'], '4'],
  [['0.1', '0.2'], '0.3'],
  [['0.05', '0.002'], '0.052'],
  [['007'], '7'],
  [['90071992547409930', '0.01'], '90071992547409930.01'],
  [['-1', '1e3', ' 2', '1,000', ''], '0'],
  [[], '0'],
])('%j add up to %s', (balances, sum) => expect(sumNominalBalances(balances)).toBe(sum));
