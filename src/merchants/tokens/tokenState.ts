import { compareDisplayAmounts } from '@/tokens/compareDisplayAmounts';
import { lockedUntil } from '@/tokens/lockedUntil';
import type { AssetToken } from '@/services/api/types';

import type { ListedToken } from './types';

export const isHeld = ({ balance }: Pick<ListedToken, 'balance'>) =>
  compareDisplayAmounts(balance, '0') > 0;

/** As a card shows it: a Token whose time is over has expired, even before the server says so. */
export function tokenState(token: AssetToken, nowMs: number) {
  const { isExpired, expiryTime } = token;
  if (isExpired || (expiryTime && expiryTime * 1000 <= nowMs)) return 'expired';
  return lockedUntil(token, nowMs) === null ? 'active' : 'notYetActive';
}
