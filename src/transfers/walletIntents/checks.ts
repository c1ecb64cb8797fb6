import { isUuid, isWalletAddress } from '@tavrin/shared-domain';

import type { Address, Cents } from '@/services/api/types';

import { isPositiveUint256 } from '../form/isPositiveUint256';
import {
  type WalletTransferErrorCode,
  WalletTransferIntentError,
} from './WalletTransferIntentError';

// Each gives the value in the form in which it is stored, or fails with a code.

export function check(isGood: boolean, code: WalletTransferErrorCode): asserts isGood {
  if (!isGood) throw new WalletTransferIntentError(code);
}

/** An object that has no other fields than these; it may lack any of them. */
export function checkRecord(value: unknown, fields: readonly string[]): Record<string, unknown> {
  const isRecord = typeof value === 'object' && value !== null && !Array.isArray(value);
  check(isRecord, 'INVALID_REQUEST');
  check(
    Object.keys(value).every((key) => fields.includes(key)),
    'INVALID_REQUEST',
  );
  return value as Record<string, unknown>;
}

export function checkAddress(value: unknown): Address {
  check(isWalletAddress(value), 'INVALID_ADDRESS');
  return value.toLowerCase();
}

export function checkAmount(value: unknown): Cents {
  check(typeof value === 'string' && isPositiveUint256(value), 'INVALID_AMOUNT');
  return value;
}

export function checkIdentifier(value: unknown): string {
  check(isUuid(value), 'INVALID_IDENTIFIER');
  return value.toLowerCase();
}

/** The same for a server however its address is written. */
export function checkBaseUrl(value: unknown): string {
  const url = typeof value === 'string' ? parsedOrNull(value) : null;
  const isPlain =
    url !== null &&
    /^https?:$/.test(url.protocol) &&
    !(url.username || url.password || url.search || url.hash);
  check(isPlain, 'INVALID_SCOPE');
  return `${url.protocol}//${url.host}${url.pathname.replace(/\/$/, '')}`;
}

function parsedOrNull(text: string) {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}
