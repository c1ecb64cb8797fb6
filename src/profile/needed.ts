/** An answer without what the next step needs is worth nothing. */
export function needed(value: string | undefined): string {
  if (!value) throw new Error('');
  return value;
}
