import type { TextKey } from '@/i18n';

/** A refusal of the server, or of the client before it asked. */
export type ApiError = Error & { readonly code?: string; readonly status?: number };

/** Code and status are hidden fields, so that a copied or logged error leaves them out. */
export function apiError(message: string, code?: string, status?: number): ApiError {
  const error = new Error(message);
  if (code) Object.defineProperty(error, 'code', { value: code });
  if (status) Object.defineProperty(error, 'status', { value: status });
  return error;
}

const fieldOf = (error: unknown, name: 'code' | 'status') =>
  (error as Partial<Record<typeof name, unknown>> | null | undefined)?.[name];

/** The machine code that an error of any of our services carries. */
export function getApiErrorCode(error: unknown): string | null {
  const code = fieldOf(error, 'code');
  return typeof code === 'string' ? code : null;
}

export function getApiErrorStatus(error: unknown): number | null {
  const status = fieldOf(error, 'status');
  return typeof status === 'number' ? status : null;
}

/**
 * The server fell over the request, gave up on it or left out what was asked for (a `TypeError`): it has
 * found no fault with whoever asked.
 */
export function hasServerStumbled(error: unknown): boolean {
  const status = getApiErrorStatus(error);
  return status === null ? error instanceof TypeError : status >= 500 || status === 408;
}

/**
 * What was asked for may have been done all the same: the answer got lost, the server fell over it, or
 * it gave up waiting for the rest of the request.
 */
export const isOutcomeUnknown = (error: unknown): boolean =>
  getApiErrorStatus(error) === null || hasServerStumbled(error);

/** Nobody has answered: the network is away, or too slow. The words of such an error say so. */
export const isUnanswered = (error: unknown) =>
  error instanceof Error &&
  error.name === 'Error' &&
  getApiErrorStatus(error) === null &&
  getApiErrorCode(error) === null;

/** Nobody has judged what was asked for: it may be as good as before. */
export const isUnjudged = (error: unknown) => isUnanswered(error) || hasServerStumbled(error);

/** What to say of a failure where a page has a text of its own for a refusal. */
export function failureKey(error: unknown, refused: TextKey): TextKey {
  if (isUnanswered(error)) return 'common.networkError';
  return hasServerStumbled(error) ? 'common.pleaseTryLater' : refused;
}
