/** The exact sum of amounts as they are shown. Whatever is no plain decimal number is left out. */
export function sumNominalBalances(balances: readonly string[]): string {
  const amounts = balances
    .filter((balance) => /^[0-9]+(?:\.[0-9]+)?$/.test(balance))
    .map((balance) => balance.split('.') as [units: string, fraction?: string]);
  const scale = Math.max(0, ...amounts.map(([, fraction = '']) => fraction.length));
  const sum = amounts
    .map(([units, fraction = '']) => BigInt(units + fraction.padEnd(scale, '0')))
    .reduce((total, amount) => total + amount, 0n);

  const digits = String(sum).padStart(scale + 1, '0');
  const units = digits.slice(0, digits.length - scale);
  const fraction = digits.slice(digits.length - scale).replace(/(?<!0)0+$/, '');
  return fraction ? `${units}.${fraction}` : units;
}
