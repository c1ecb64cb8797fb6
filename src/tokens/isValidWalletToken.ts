import { compareDisplayAmounts } from './compareDisplayAmounts';
import { nowInSeconds } from './nowInSeconds';
import type { Holding } from './types';

/** Whether a Token belongs in the wallet's lists. One that unlocks later does. */
export function isValidWalletToken({ token, balance }: Holding, now = nowInSeconds()): boolean {
  const { isExpired, expiryTime = 0 } = token;
  const isOver = isExpired || (expiryTime > 0 && expiryTime <= now);
  return !isOver && compareDisplayAmounts(balance, '0') > 0;
}
