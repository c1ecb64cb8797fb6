/*
 * Converts between the cents used inside and the text people type or read, and refuses amounts
 * that a token type or a payment does not permit.
 */
import type { TokenType } from '@tavrin/shared-domain';

import { refuse } from '../http/refuse';

// Amounts are whole cents everywhere inside the sandbox.

const WHOLE_UNIT_TYPES: readonly TokenType[] = ['COUPON', 'TICKET', 'MEMBERSHIP', 'GREETING'];

export const movesInWholeUnits = (type: TokenType) => WHOLE_UNIT_TYPES.includes(type);

export function checkWholeUnits(type: TokenType, cents: number) {
  // A COUPON amount of 250 cents leaves 50 and is refused; 300 passes.
  if (movesInWholeUnits(type) && cents % 100 !== 0) {
    refuse(400, 'tokens must be moved in whole-number amounts');
  }
}

/** "12.50", or "3" for Tokens that move in whole units. */
export function display(cents: number, type: TokenType): string {
  const units = Math.trunc(cents / 100);
  const rest = String(cents % 100).padStart(2, '0');
  return movesInWholeUnits(type) && rest === '00' ? String(units) : `${units}.${rest}`;
}

/** Reads an amount as a person types it: "7.5", "007.50", "12". */
export function parseAmount(text: unknown): number {
  // "7.5" gives units "7" and fraction "5", which is padded to "50", so 750 cents. "12." and "-1"
  // do not match and are refused.
  const [, units, fraction = ''] = /^(\d{1,12})(?:\.(\d{1,2}))?$/.exec(String(text ?? '')) ?? [];
  if (units === undefined) {
    refuse(400, 'payment amount must be a non-negative decimal with at most two places');
  }
  const cents = Number(units) * 100 + Number(fraction.padEnd(2, '0'));
  if (cents === 0) refuse(400, 'payment amount must be greater than zero');
  return cents;
}
