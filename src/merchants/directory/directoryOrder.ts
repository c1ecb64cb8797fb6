/*
 * Sorts merchants by name into a new array, and filters them by a typed part of the name without
 * changing their order.
 */
import { compareTexts } from '@/i18n/compareTexts';

import type { ListedMerchant } from './readAllMerchants';

export const merchantsByName = (merchants: readonly ListedMerchant[]): ListedMerchant[] =>
  [...merchants].sort((a, b) => compareTexts(a.name, b.name));

export function findMerchants(
  merchants: readonly ListedMerchant[],
  typed: string,
): readonly ListedMerchant[] {
  const text = typed.trim().toLowerCase();
  // Blank input gives back the same array, not a copy.
  if (!text) return merchants;
  return merchants.filter(({ name }) => name.toLowerCase().includes(text));
}
