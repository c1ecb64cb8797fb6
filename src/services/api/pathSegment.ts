import { apiError, type ApiError } from './apiError';

function encode(value: unknown, refusal: () => ApiError): string {
  const text = String(value ?? '');
  // Dots would walk up the path, nothing at all would name the list instead of one item.
  if (text === '' || text === '.' || text === '..') throw refusal();
  return encodeURIComponent(text);
}

/**
 * An identifier as one segment of a path. Every identifier in a path goes through here. Functions that
 * use it are async, so that their callers meet a refusal like any other failed request.
 */
export const pathSegment = (value: string | number | null | undefined) =>
  encode(value, () => apiError('Invalid path parameter', 'INVALID_PATH_PARAMETER'));

/** The same for payment, web sign-in and account-action sessions. */
export const sessionPathSegment = (sessionId: string | null | undefined) =>
  encode(sessionId, () => apiError('Invalid session id', 'INVALID_SESSION_ID'));
