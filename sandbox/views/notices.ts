/*
 * Builds notice entries for people and for merchant staff out of notices and the transactions and
 * tokens they refer to. personalNotice and consumerNotice share walletFacts, which collects what
 * can be found, and spread those facts into their own shape, so the order of the spreads decides
 * which value wins. staffNotice stands apart and needs its transaction, token and staff records to
 * exist.
 */
import type { ConsumerNotice, PersonalWalletNotice, VuskNotice } from '@/services/api/types';

import type { World } from '../world/createWorld';
import type { Account, Notice, StaffNotice, Transaction } from '../world/records';
import { issuerOf } from '../world/tokens';
import { merchantFace } from './merchants';

const directionOf = ({ direction }: Transaction): 'IN' | 'OUT' =>
  direction === 'in' ? 'IN' : 'OUT';

/** What both lists of a person say about a movement or an expired Token. */
function walletFacts(world: World, notice: Notice) {
  const token = world.tokens.get(notice.tokenAddress ?? '');
  const row = world.transactions.get(notice.transactionId ?? '');
  // Without a row or a token their keys are absent, not undefined, so spreading the facts leaves
  // the defaults of personalNotice in place.
  return {
    token,
    row,
    facts: {
      ...(row && {
        businessAction: row.businessAction,
        direction: directionOf(row),
        amountCents: String(row.cents),
      }),
      ...(token && { tokenName: token.name, tokenSymbol: token.symbol }),
      ...(notice.kind === 'TOKEN_EXPIRED' && { expiryEpochSeconds: token?.expiryTime }),
      occurredAt: notice.createdAt,
      readAt: notice.readAt ?? null,
    },
  } as const;
}

/**
 * personalNotice labels a kind other than TOKEN_EXPIRED as ACTIVITY, so notices that fail this
 * test would be mislabelled there.
 */
export const isWalletNotice = ({ kind }: Notice) => kind === 'ACTIVITY' || kind === 'TOKEN_EXPIRED';

export function personalNotice(
  world: World,
  account: Account,
  notice: Notice,
): PersonalWalletNotice {
  const { token, facts } = walletFacts(world, notice);
  // The empty name and symbol and the null amount are defaults, and must stay before the facts
  // that replace them.
  return {
    id: notice.id,
    contextId: 'personal',
    walletAddress: account.wallet,
    kind: notice.kind === 'TOKEN_EXPIRED' ? 'TOKEN_EXPIRED' : 'ACTIVITY',
    tokenName: '',
    tokenSymbol: '',
    tokenAddress: token?.id ?? '',
    amountCents: null,
    ...facts,
  };
}

export function consumerNotice(world: World, notice: Notice): ConsumerNotice {
  const { token, row, facts } = walletFacts(world, notice);
  // A merchant id on the notice decides alone: if its lookup fails, the issuer of the token is not
  // tried.
  const merchant = notice.merchantId
    ? world.merchants.get(notice.merchantId)
    : token && issuerOf(world, token);
  const actor = world.accounts.get(notice.actorId ?? '');
  // A title on the notice replaces the token name, so its line has to follow the facts.
  return {
    id: notice.id,
    kind: notice.kind,
    ...facts,
    ...(notice.title && { tokenName: notice.title }),
    ...(actor && {
      actor: {
        id: actor.id,
        nickname: actor.nickname,
        username: actor.handle,
        avatarUrl: actor.avatarUrl,
      },
    }),
    ...(merchant && { merchant: merchantFace(merchant) }),
    targetKind: notice.targetKind,
    targetId: notice.targetId,
    ...(row && { transaction: { id: row.id, txHash: row.txHash } }),
  };
}

export function staffNotice(world: World, notice: StaffNotice): VuskNotice {
  const row = world.transactions.get(notice.transactionId)!;
  const token = world.tokens.get(row.tokenAddress)!;
  // Undefined when no sub-wallet has this address; the label then falls back to the main wallet.
  const till = world.subWallets.find(({ wallet }) => wallet === row.wallet);
  const staff = world.staff.get(notice.staffId)!;
  return {
    id: notice.id,
    readAt: notice.readAt ?? null,
    createdAt: notice.createdAt,
    occurredAt: notice.createdAt,
    kind: 'ACTIVITY',
    businessAction: row.businessAction,
    amountCents: String(row.cents),
    direction: directionOf(row),
    tokenName: token.name,
    tokenSymbol: token.symbol,
    tokenAddress: token.id,
    merchantName: world.merchants.get(staff.merchantId)!.name,
    walletLabel: till?.label ?? 'Main wallet',
    walletAddress: row.wallet,
    transaction: { txHash: row.txHash },
  };
}
