/*
 * Brings a payment from the personal wallet into one canonical form, or fails with a code that
 * tells what is wrong. The field names are checked first, then the kind against the recipient,
 * then addresses and amounts; the unit and the locks come last, because they are compared with the
 * token and amount already normalized. Other code takes the JSON text of the result as the
 * payment's fingerprint, so equal payments must come out the same character for character.
 */
import type { Address, Cents } from '@/services/api/types';

import { copyOf } from '../intents/copyOf';
import { check, checkAddress, checkAmount, checkIdentifier, checkRecord } from './checks';

/** One payment from the personal wallet. */
export type WalletTransferDraft = {
  kind: 'TRANSFER' | 'ORDER_PAYMENT';
  /** Who chose the recipient: the payer, or nobody, so that the Token's issuer is paid. */
  recipientOrigin: 'DEFAULT_ISSUER' | 'EXPLICIT';
  tokenAddress: Address;
  sourceAddress: Address;
  targetAddress: Address;
  amountCents: Cents;
  /** For orders. */
  merchantId?: string;
  /** For orders: "7", "7.5" or "7.50". */
  fiatAmount?: string;
  /** What one use or piece costs; the amount is a multiple of it. */
  unitCents?: Cents;
  locks?: TransferLocks;
};

/** What a scanned request for payment has fixed. */
export type TransferLocks = {
  tokenAddress: Address;
  amountCents: Cents;
  chainId?: string;
  amountBaseUnits?: string;
  decimals?: number;
};

const FIELDS = [
  'kind',
  'recipientOrigin',
  'tokenAddress',
  'sourceAddress',
  'targetAddress',
  'amountCents',
  'merchantId',
  'fiatAmount',
  'unitCents',
  'locks',
];
const LOCK_FIELDS = ['tokenAddress', 'amountCents', 'chainId', 'amountBaseUnits', 'decimals'];

/**
 * The one form of a payment. Its JSON text is stored and tells equal payments: the order of the fields
 * must never change, and no field may come in by itself.
 */
export function normalizeWalletTransferDraft(input: WalletTransferDraft): WalletTransferDraft {
  const given = checkRecord(input, FIELDS);
  const { kind, recipientOrigin } = input;
  const isOrder = kind === 'ORDER_PAYMENT';
  check(isOrder || kind === 'TRANSFER', 'INVALID_REQUEST');
  check(['DEFAULT_ISSUER', 'EXPLICIT'].includes(recipientOrigin), 'INVALID_REQUEST');
  const isPlain = given.merchantId === undefined && given.fiatAmount === undefined;
  // A plain transfer has to name its recipient and may carry no order fields; only an order may
  // leave the choice to the issuer.
  check(isOrder || (recipientOrigin === 'EXPLICIT' && isPlain), 'INVALID_REQUEST');

  const tokenAddress = checkAddress(given.tokenAddress);
  const sourceAddress = checkAddress(given.sourceAddress);
  const targetAddress = checkAddress(given.targetAddress);
  const amountCents = checkAmount(given.amountCents);
  // Compared after normalizing, so the payer's own address in other letter case is caught too.
  check(sourceAddress !== targetAddress, 'INVALID_REQUEST');

  // Absent fields are undefined here and vanish from the JSON text. The `satisfies` makes the
  // compiler complain when a field of the type is forgotten.
  return copyOf({
    kind,
    recipientOrigin,
    tokenAddress,
    sourceAddress,
    targetAddress,
    amountCents,
    merchantId: isOrder ? checkIdentifier(given.merchantId) : undefined,
    fiatAmount: given.fiatAmount === undefined ? undefined : checkFiatAmount(given.fiatAmount),
    unitCents: given.unitCents === undefined ? undefined : checkUnit(given.unitCents, amountCents),
    locks:
      given.locks === undefined ? undefined : checkLocks(given.locks, tokenAddress, amountCents),
  } satisfies Record<keyof WalletTransferDraft, unknown>);
}

function checkFiatAmount(value: unknown) {
  // "7.5" gives units "7" and fraction "5", and becomes "7.50"; "7" becomes "7.00". Leading zeros
  // as in "07" and a bare point as in "7." don't match.
  const match = typeof value === 'string' && /^(0|[1-9]\d{0,9})(?:\.(\d{1,2}))?$/.exec(value);
  check(Boolean(match), 'INVALID_AMOUNT');
  const [, units, fraction = ''] = match as RegExpExecArray;
  return `${units}.${fraction.padEnd(2, '0')}`;
}

function checkUnit(value: unknown, amountCents: Cents) {
  const unitCents = checkAmount(value);
  // 1250 is five times 250 and passes; with 300 a rest of 50 remains.
  check(BigInt(amountCents) % BigInt(unitCents) === 0n, 'INVALID_AMOUNT');
  return unitCents;
}

function checkLocks(value: unknown, tokenAddress: Address, amountCents: Cents): TransferLocks {
  const given = checkRecord(value, LOCK_FIELDS);
  const isSameToken = checkAddress(given.tokenAddress) === tokenAddress;
  const isSameAmount = checkAmount(given.amountCents) === amountCents;
  check(isSameToken && isSameAmount, 'LOCK_MISMATCH');
  const chainId = given.chainId === undefined ? undefined : checkAmount(given.chainId);
  // Base units and decimals come together or not at all: one without the other fails in the checks
  // below.
  if (given.amountBaseUnits === undefined && given.decimals === undefined) {
    return { tokenAddress, amountCents, chainId };
  }

  const amountBaseUnits = checkAmount(given.amountBaseUnits);
  const decimals = given.decimals as number;
  const isPrecise = Number.isInteger(decimals) && decimals >= 0 && decimals <= 77;
  check(isPrecise && chainId !== undefined, 'LOCK_MISMATCH');
  // Both sides are scaled to whole numbers, so nothing is rounded: 1250 cents at 18 decimals must
  // equal 125 followed by 17 zeros, times 100. The decimals are checked before, as `repeat` throws
  // on a negative count.
  const isEqual = BigInt(`${amountBaseUnits}00`) === BigInt(amountCents + '0'.repeat(decimals));
  check(isEqual, 'LOCK_MISMATCH');
  return { tokenAddress, amountCents, chainId, amountBaseUnits, decimals };
}
