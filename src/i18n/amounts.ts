// Amounts travel as text in two forms: "display" ("12.5") and "stored cents" ("1250"). Nothing in
// here computes with floating point or rounds: what doesn't fit a form is an error.

const withoutLeadingZeros = (digits: string) => digits.replace(/^0+(?=[0-9])/, '');

/** "12.5" → "1250". Throws for anything but a plain amount with at most two decimals. */
export function normalizeDisplayAmountToStoredCents(amount: string): string {
  const match = /^([0-9]+)(?:\.([0-9]+))?$/.exec(amount.trim());
  if (!match) throw new Error('Amount must be a non-negative number');
  const [, units = '', fraction = ''] = match;
  if (fraction.length > 2) throw new Error('Amount supports up to 2 decimal places');
  return withoutLeadingZeros(units + fraction.padEnd(2, '0'));
}

/** "12.5" → "12.50", with the same errors. */
export const normalizeDisplayAmountToFixedDecimals = (amount: string): string =>
  centsToDisplay(normalizeDisplayAmountToStoredCents(amount));

/** "12.5" → 1250n, and null for a text that is no plain amount (yet), be it for a blank. */
export function centsOf(amount: string | null | undefined): bigint | null {
  if (!amount || amount !== amount.trim()) return null;
  try {
    return BigInt(normalizeDisplayAmountToStoredCents(amount));
  } catch {
    return null;
  }
}

/**
 * The same as text, with nothing for null, and whatever blanks are around the amount. The Token's decimals
 * don't matter: every comparison of amounts happens in cents.
 */
export const convertAmountToBaseUnits = (
  amount: string | undefined,
  _decimals: number,
): string | undefined => centsOf(amount?.trim())?.toString();

/** 150 → "1.5"; what is no number is shown as it is. */
export function formatStoredCentsAmount(
  cents: string | number | bigint | null | undefined,
): string {
  if (cents === undefined || cents === null || cents === '') return '0';
  const [whole = ''] = String(cents).split('.');
  const match = /^([+-]?)([0-9]+)$/.exec(whole.trim());
  if (!match) return String(cents);
  const [, sign, digits = ''] = match;
  const amount = formatDisplayUnitAmount(centsToDisplay(digits));
  return sign === '-' && amount !== '0' ? `-${amount}` : amount;
}

/** "150" → "1.50" */
export function centsToDisplay(cents: string): string {
  const digits = withoutLeadingZeros(cents).padStart(3, '0');
  return `${digits.slice(0, -2)}.${digits.slice(-2)}`;
}

/** "0012.50" → "12.5"; what is no plain number is shown as it is. */
export function formatDisplayUnitAmount(amount: string | number | null | undefined): string {
  if (amount === undefined || amount === null || amount === '') return '0';
  const text = String(amount).trim();
  const match = /^([+-]?)([0-9]+)(?:\.([0-9]+))?$/.exec(text);
  if (!match) return text;
  const [, sign, units = '', fraction = ''] = match;
  const decimals = fraction.replace(/(?<!0)0+$/, '');
  const shown = withoutLeadingZeros(units) + (decimals && `.${decimals}`);
  return sign === '-' && shown !== '0' ? `-${shown}` : shown;
}

/** How often a balance pays the unit price; nothing without a price. */
export function calculateWholeUsageCount(
  balance: string | undefined,
  unitPrice: string | undefined,
): number | undefined {
  const [balanceCents, priceCents] = [centsOf(balance?.trim()), centsOf(unitPrice?.trim())];
  if (balanceCents === null || !priceCents) return undefined;
  const count = balanceCents / priceCents;
  return Number(count > BigInt(Number.MAX_SAFE_INTEGER) ? Number.MAX_SAFE_INTEGER : count);
}

/** 1.234.567 or 1.234,5: a single point without a comma belongs to the decimals, as in 12.345. */
const thousandsPoints = /^[1-9][0-9]{0,2}(?:(?:\.[0-9]{3}){2,}|\.[0-9]{3}(?=,))(?:,[0-9]*)?$/;
const thousandsCommas = /^[1-9][0-9]{0,2}(?:,[0-9]{3})+(?:\.[0-9]*)?$/;

/** The same amount with nothing but a decimal point, as far as the text is one. */
function withDecimalPoint(text: string): string {
  if (thousandsPoints.test(text)) return text.replaceAll('.', '').replace(',', '.');
  const isDecimalComma = /^[0-9]*,[0-9]*$/.test(text) && !thousandsCommas.test(text);
  return text.replaceAll(',', isDecimalComma ? '.' : '');
}

/**
 * What an amount field shows for what was typed or pasted: digits, one point, at most two decimals.
 * Half of our languages write 1.234,50: with the comma dropped, it would pay a hundred times as much.
 */
export function readTypedAmount(typed: string): string {
  const text = withDecimalPoint(typed.replace(/[^0-9.,]/g, ''));
  const [units = '', ...decimals] = text.split('.');
  return decimals.length > 0 ? `${units}.${decimals.join('').slice(0, 2)}` : units;
}
