import type { Display } from '@/services/api/types';

/** Merchants' Tokens may come without one. */
type Amount = Display | null | undefined;

/** Which of two amounts is larger, exactly: 1, -1 or 0. What is no plain decimal number counts as 0. */
export function compareDisplayAmounts(a: Amount, b: Amount): 1 | -1 | 0 {
  const [left, right] = [readDecimal(a), readDecimal(b)];
  const scale = Math.max(left.fraction.length, right.fraction.length);
  const [larger, smaller] = [left, right].map(({ units, fraction }) =>
    BigInt(units + fraction.padEnd(scale, '0')),
  ) as [bigint, bigint];
  if (larger === smaller) return 0;
  return larger > smaller ? 1 : -1;
}

function readDecimal(amount: Amount) {
  const [, units = '0', fraction = ''] =
    /^([0-9]+)(?:\.([0-9]+))?$/.exec(amount?.trim() ?? '') ?? [];
  return { units, fraction };
}
