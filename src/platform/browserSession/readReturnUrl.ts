type Message = { source: unknown; origin: string; data: unknown };

/**
 * The address that the sign-in page ends with, if this message carries it. Any page may send us
 * messages, so only the window that we opened counts, and only while it shows a page of a trusted site.
 */
export function readReturnUrl(
  { source, origin, data }: Message,
  expected: { popup: unknown; trustedOrigins: readonly string[]; returnAddress: string },
): string | undefined {
  if (source !== expected.popup || !expected.trustedOrigins.includes(origin)) return undefined;
  const url = (data as { url?: unknown } | null)?.url;
  return typeof url === 'string' && url.startsWith(expected.returnAddress) ? url : undefined;
}
