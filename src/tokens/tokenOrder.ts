import type { TokenType } from '@tavrin/shared-domain';

import { compareTexts } from '@/i18n/compareTexts';
import type { AssetToken, Iso, TokenBalance } from '@/services/api/types';
import { getFirstLetter } from '@/ui/nameLetters';

import { compareDisplayAmounts } from './compareDisplayAmounts';
import { nowInSeconds } from './nowInSeconds';
import type { Holding } from './types';

export const TOKEN_TYPE_DISPLAY_ORDER: Partial<Record<TokenType, number>> = {
  GIFT_CARD: 0,
  STORED_VALUE: 1,
  MEMBERSHIP: 2,
  COUPON: 3,
  TICKET: 4,
};
const UNLISTED_TYPE = 99;

const timeOf = (date: Iso | undefined) => Date.parse(date ?? '') || 0;

const compareNewest = (a: AssetToken, b: AssetToken) => timeOf(b.createdAt) - timeOf(a.createdAt);

const compareAddresses = (a: AssetToken, b: AssetToken) =>
  compareTexts(a.contractAddress.toLowerCase(), b.contractAddress.toLowerCase());

/** A Token may come without one. */
const nameOf = ({ name }: { name?: string }) => name ?? '';

/** For lists that have no other order. */
export const compareTokenNames = (a: AssetToken, b: AssetToken): number =>
  compareTexts(nameOf(a), nameOf(b)) || compareTexts(a.contractAddress, b.contractAddress);

const compareLargest = (a: Holding, b: Holding) => compareDisplayAmounts(b.balance, a.balance);

export const compareTokensForDisplay = (a: AssetToken, b: AssetToken): number =>
  compareNewest(a, b) || compareTokenNames(a, b);

/** What can be used now comes first, then what unlocks later, then what is used up or expired. */
export function sortTokenBalancesForDisplay<T extends Holding>(holdings: readonly T[]): T[] {
  const now = nowInSeconds();
  const typeRank = ({ token }: T) => TOKEN_TYPE_DISPLAY_ORDER[token.tokenType] ?? UNLISTED_TYPE;
  return [...holdings].sort(
    (a, b) =>
      displayTier(a, now) - displayTier(b, now) ||
      typeRank(a) - typeRank(b) ||
      compareTokensForDisplay(a.token, b.token),
  );
}

function displayTier({ token, balance }: Holding, now: number): number {
  const { expiryTime, unlockTime } = token;
  // The server's verdict holds, even where it says "not expired" after the expiry.
  if (token.isExpired ?? (!!expiryTime && now > expiryTime)) return 4;
  const isPending = !!unlockTime && now < unlockTime;
  return (Number.parseFloat(balance) > 0 ? 0 : 2) + (isPending ? 1 : 0);
}

/** Largest balance first. */
export const sortWalletTokenBalances = <T extends Holding>(holdings: readonly T[]): T[] =>
  [...holdings].sort(
    (a, b) =>
      compareLargest(a, b) || compareNewest(a.token, b.token) || compareAddresses(a.token, b.token),
  );

/**
 * By the letter of the name, "#" last. Chinese names find their letter when `useNameLetters` knows
 * it: a component passes its `getFirstLetter`.
 */
export function sortWalletTokensByName<T extends Holding>(
  holdings: readonly T[],
  letterOf: (name: string) => string = getFirstLetter,
): T[] {
  const letters = new Map(holdings.map(({ token }) => [token, letterOf(nameOf(token))]));
  const letterRank = ({ token }: T) => letters.get(token)?.replace('#', '[') ?? ''; // "[" follows "Z"
  return [...holdings].sort((a, b) => {
    const [left, right] = [letterRank(a), letterRank(b)];
    if (left !== right) return left < right ? -1 : 1;
    return (
      compareLargest(a, b) ||
      compareTexts(nameOf(a.token), nameOf(b.token)) ||
      compareAddresses(a.token, b.token)
    );
  });
}

type Active = { token: AssetToken; lastActivityAt?: Iso };

/** What moved last comes first. */
export const compareRecentAssets = (a: Active, b: Active): number =>
  timeOf(b.lastActivityAt) - timeOf(a.lastActivityAt) ||
  compareNewest(a.token, b.token) ||
  compareTexts(a.token.contractAddress, b.token.contractAddress);

type ActiveIssuer = {
  id: string;
  name: string;
  tokenBalances: readonly Pick<TokenBalance, 'lastActivityAt'>[];
};

/** The merchant whose Tokens moved last comes first. */
export function compareIssuersByRecentActivity(a: ActiveIssuer, b: ActiveIssuer): number {
  const lastMove = ({ tokenBalances }: ActiveIssuer) =>
    Math.max(0, ...tokenBalances.map(({ lastActivityAt }) => timeOf(lastActivityAt)));
  return lastMove(b) - lastMove(a) || compareTexts(a.name, b.name) || compareTexts(a.id, b.id);
}
