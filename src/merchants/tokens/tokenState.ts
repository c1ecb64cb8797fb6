import { compareDisplayAmounts } from '@/tokens/compareDisplayAmounts';
import type { AssetToken } from '@/services/api/types';

import type { ListedToken } from './types';

export const isHeld = ({ balance }: Pick<ListedToken, 'balance'>) =>
  compareDisplayAmounts(balance ?? '0', '0') > 0;

/** As a card shows it: a Token whose time is over has expired, even before the server says so. */
export function tokenState({ isExpired, expiryTime, unlockTime }: AssetToken, nowMs: number) {
  if (isExpired || (expiryTime && expiryTime * 1000 <= nowMs)) return 'expired';
  return unlockTime && unlockTime * 1000 > nowMs ? 'notYetActive' : 'active';
}
