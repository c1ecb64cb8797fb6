import { isWalletAddress } from '@tavrin/shared-domain';

import { centsOf } from '@/i18n/amounts';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { ResolvedRecipient, TokenDistribution } from '@/services/api/tokens';
import type { InventoryToken } from '@/services/api/types';

/** Somebody who has got Tokens from this wallet before. */
export type RecentRecipient = {
  walletAddress: string;
  nickname: string;
  username?: string | null;
  email?: string | null;
};

/** A distribution as it was reviewed: what is shown, stored and sent is one and the same. */
export type DistributionDraft = TokenDistribution & {
  recipient?: RecentRecipient;
  recipientName?: string;
  tokenLabel?: string;
};

const MAX_RECENT = 10;

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/** Whether the wallet can give that much of the Token. */
export function isDistributable(amount: string, { walletBalance, isExpired }: InventoryToken) {
  const [cents, balance] = [centsOf(amount), centsOf(walletBalance)];
  return !isExpired && cents !== null && balance !== null && cents > 0n && cents <= balance;
}

/** 32 hexadecimal digits from 16 random bytes. */
export const distributionKey = (bytes: Uint8Array) =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

type Review = {
  token: InventoryToken;
  amount: string;
  /** Whom the operator has named, as typed, and whom the server has found. */
  typedRecipient: string;
  found: ResolvedRecipient;
  recent: readonly RecentRecipient[];
  idempotencyKey: string;
};

export function makeDistributionDraft(review: Review): DistributionDraft {
  const { token, amount, found, recent, idempotencyKey } = review;
  const typedRecipient = review.typedRecipient.trim();
  const { walletAddress, nickname, username } = found;
  const isEmail = typedRecipient.indexOf('@') > 0; // a public name may begin with one
  const known = recent.find((one) => isSameAddress(one.walletAddress, walletAddress));
  return {
    recipient: {
      walletAddress,
      nickname,
      username,
      email: isEmail ? typedRecipient : known?.email,
    },
    tokenLabel: `${token.name} · ${token.symbol}`,
    tokenAddress: token.contractAddress,
    targetAddress: walletAddress,
    recipientName: nickname || username || walletAddress,
    amount: amount.trim(),
    idempotencyKey,
  };
}

/** Whether a stored draft can be sent again. */
export const isRestorableDistributionDraft = (value: unknown): value is DistributionDraft =>
  isObject(value) &&
  isWalletAddress(value.targetAddress) &&
  isWalletAddress(value.tokenAddress) &&
  typeof value.amount === 'string' &&
  centsOf(value.amount) !== null &&
  typeof value.idempotencyKey === 'string' &&
  value.idempotencyKey !== '';

const isOptionalText = (value: unknown) => value == null || typeof value === 'string';

const isRecentRecipient = (value: unknown): value is RecentRecipient =>
  isObject(value) &&
  isWalletAddress(value.walletAddress) &&
  typeof value.nickname === 'string' &&
  isOptionalText(value.username) &&
  isOptionalText(value.email);

export const sanitizeRecentRecipients = (value: unknown): RecentRecipient[] =>
  Array.isArray(value) ? value.filter(isRecentRecipient).slice(0, MAX_RECENT) : [];

/** The list with this recipient on top, once. */
export const withRecipient = (recent: readonly RecentRecipient[], latest: RecentRecipient) =>
  [
    latest,
    ...recent.filter((one) => !isSameAddress(one.walletAddress, latest.walletAddress)),
  ].slice(0, MAX_RECENT);

/** The recipients that a text may mean. */
export function matchingRecipients(recent: readonly RecentRecipient[], typed: string) {
  const wanted = typed.toLowerCase();
  return recent.filter(({ nickname, username, email, walletAddress }) =>
    [nickname, username, email, walletAddress].some((text) => text?.toLowerCase().includes(wanted)),
  );
}
