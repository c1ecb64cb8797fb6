/*
 * Checks which of two balances with the same address is kept, and what expiry takes out of each
 * list.
 */
import { testHolding } from '@/tokens/holding.testing';

import { listTokens } from './listTokens';

const NOW = 1000;
const token = (contractAddress: string, balance: string, expiryTime?: number) =>
  testHolding({ balance, token: { contractAddress, expiryTime } });

test('lists each Token once, and expired ones only to those who hold them', () => {
  const { issued, held } = listTokens(
    [
      token('0xA', '0'),
      token('0xB', '3'),
      token('0xa', '5'),
      token('0xb', '4'),
      token('0xC', '0.00', NOW - 1),
      token('0xD', '1.00', NOW - 1),
    ],
    NOW,
  );
  const texts = (tokens: typeof issued) =>
    tokens.map((each) => `${each.token.contractAddress} ${each.balance}`);
  // `0xa` replaces `0xA` because only it is held, yet keeps the first place; `0xB` was held
  // already and stays. `0xD` has expired but is held, so only `issued` has it.
  expect(texts(issued)).toEqual(['0xa 5', '0xB 3', '0xD 1.00']);
  expect(texts(held)).toEqual(['0xa 5', '0xB 3']);
});
