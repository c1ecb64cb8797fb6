import { readTypedAmount } from '@/i18n/amounts';

/** Who buys locked pays less; the longer, the less. No two periods of a Token are equally long. */
export type LockPeriodDiscount = { lockDays: number; discountPercent: number };

/** Servers send the list itself, or its JSON text. */
export function readDiscountPeriods(sent: unknown): LockPeriodDiscount[] {
  if (Array.isArray(sent)) return sent;
  if (typeof sent !== 'string') return [];
  try {
    const parsed: unknown = JSON.parse(sent);
    return Array.isArray(parsed) ? parsed : [];
  } catch {
    return []; // a text that is no list offers nothing
  }
}

/** What the amount field holds, and the server gets: "12,50" becomes "12.50", all else stays as typed. */
export const readPurchaseAmount = (typed: string) =>
  typed.includes(',') ? readTypedAmount(typed) : typed;

export type PurchaseEstimate = { amount: number; price: string; saving: string };

/** What people read before they buy. The server sets the price. */
export function estimatePurchase(amountText: string, discountPercent: number): PurchaseEstimate {
  const amount = Number.parseFloat(amountText) || 0;
  const price = amount * (1 - discountPercent / 100);
  return { amount, price: price.toFixed(2), saving: (amount - price).toFixed(2) };
}
