import type { Display, TokenBalance } from '@/services/api/types';

/** A Token as merchants show it. Without a `balance` nothing is known of what the user holds. */
export type ListedToken = Omit<TokenBalance, 'balance'> & { balance?: Display | null };
