import type { ListedMerchant } from './readAllMerchants';

// One for all comparisons: `localeCompare` makes a new one each time on the phone.
const { compare } = new Intl.Collator();

export const merchantsByName = (merchants: readonly ListedMerchant[]): ListedMerchant[] =>
  [...merchants].sort((a, b) => compare(a.name, b.name));

export function findMerchants(
  merchants: readonly ListedMerchant[],
  typed: string,
): readonly ListedMerchant[] {
  const text = typed.trim().toLowerCase();
  if (!text) return merchants;
  return merchants.filter(({ name }) => name.toLowerCase().includes(text));
}
