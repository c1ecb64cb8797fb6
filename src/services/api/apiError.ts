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
 * What was asked for may have been done all the same: the answer got lost, the server fell over it, or
 * it gave up waiting for the rest of the request.
 */
export function isOutcomeUnknown(error: unknown): boolean {
  const status = getApiErrorStatus(error) ?? 500;
  return status >= 500 || status === 408;
}

/** Nobody has answered: the network is away, or too slow. The words of such an error say so. */
export const isUnanswered = (error: unknown) =>
  error instanceof Error &&
  error.name === 'Error' &&
  getApiErrorStatus(error) === null &&
  getApiErrorCode(error) === null;
