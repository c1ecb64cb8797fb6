/*
 * Holds the rules for reading a transaction, as functions without state. The list filters with the
 * same getDirection that the rows use for sign and badge, so a filter can't disagree with what a
 * row shows.
 */
import { formatClock, formatLocalizedDate } from '@/i18n/dates';
import type { WalletTransaction } from '@/services/api/types';

export type Direction = 'received' | 'sent';
export type DirectionFilter = 'all' | Direction;

const TYPES_RECEIVED: readonly string[] = ['MINT', 'RECHARGE', 'AIRDROP', 'REFUND'];

export function getDirection({ direction, type }: { direction?: string; type: string }): Direction {
  // The type is asked only when the direction is missing or empty. Any direction other than
  // exactly "in" means sent.
  const isReceived = direction ? direction === 'in' : TYPES_RECEIVED.includes(type);
  return isReceived ? 'received' : 'sent';
}

/** "0x12345678..abcd": enough of an address to recognise it. */
export function shortAddress(address: string | undefined, head = 6, tail = 4): string {
  if (!address) return '';
  const whole = address.startsWith('0x') ? address : `0x${address}`;
  // The 2 stands for "0x". By default up to 12 characters stay whole, and longer ones keep 8 and
  // 4.
  if (whole.length <= head + tail + 2) return whole;
  return `${whole.slice(0, head + 2)}..${whole.slice(-tail)}`;
}

/** Day and time, with the year only when it isn't this one. */
export function formatTxDate(createdAt: string, language: string): string {
  const date = new Date(createdAt);
  // An unreadable date is shown as it came.
  if (Number.isNaN(date.getTime())) return createdAt;
  const isThisYear = date.getFullYear() === new Date().getFullYear();
  const day = formatLocalizedDate(createdAt, language, {
    ...(!isThisYear && { year: 'numeric' }),
    month: 'short',
    day: 'numeric',
  });
  return `${day} ${formatClock(date)}`;
}

/** The loaded transactions that go with what the person chose and typed. */
export function filterTransactions(
  transactions: readonly WalletTransaction[],
  { direction, search }: { direction: DirectionFilter; search: string },
): readonly WalletTransaction[] {
  const wanted = search.trim().toLowerCase();
  return transactions.filter((transaction) => {
    if (direction !== 'all' && getDirection(transaction) !== direction) return false;
    const { token, fromNickname, toNickname } = transaction;
    const names = [token?.name, fromNickname, toNickname];
    // An empty search has to pass by itself, since a transaction without names would match
    // nothing.
    return wanted === '' || names.some((name) => name?.toLowerCase().includes(wanted));
  });
}
