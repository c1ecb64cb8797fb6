/*
 * Picks the first of name, symbol and address that isn't empty.
 */
import type { VuskNotice } from '@/services/api/types';

export const tokenNameOf = ({ tokenName, tokenSymbol, tokenAddress }: VuskNotice) =>
  tokenName || tokenSymbol || tokenAddress;
