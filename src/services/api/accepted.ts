import { apiError } from './apiError';
import type { ApiEnvelope } from './types';

/** "Done", and "taken on, will be done later". */
export const isAcceptedCode = (code: unknown) => code === 0 || code === 202;

/**
 * The data of an answer. A refusal has an HTTP status and has failed before it comes here; any other
 * code fails without a status, as nobody knows what happened then.
 */
export async function accepted<T>(answer: Promise<ApiEnvelope<T>>): Promise<T> {
  const { code, message, errorCode, data } = await answer;
  if (isAcceptedCode(code)) return data;
  throw apiError(message ?? '', errorCode);
}
