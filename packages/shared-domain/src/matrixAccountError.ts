const accountErrorTexts = new Map([
  ['M_USER_LOCKED', 'Chat account is locked. Contact support.'],
  ['M_USER_DEACTIVATED', 'Chat account is deactivated. Contact support.'],
]);

type WithCode = { errcode?: unknown; data?: { errcode?: unknown } | null };

/** The error to show when the chat server has closed the account; null for any other failure. */
export function matrixAccountError(error: unknown): Error | null {
  if (typeof error !== 'object' || error === null) return null;
  const { errcode, data } = error as WithCode;
  const text = accountErrorTexts.get(String(errcode ?? data?.errcode));
  return text === undefined ? null : new Error(text);
}
