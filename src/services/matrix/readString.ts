/** A text of a message; whatever is missing or no text is "". */
export function readString(content: Record<string, unknown>, key: string): string {
  const value = content[key];
  return typeof value === 'string' ? value : '';
}
