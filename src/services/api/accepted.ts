import { apiError } from './apiError';
import type { ApiEnvelope } from './types';

/** "Done", and "taken on, will be done later". */
const ACCEPTED_CODES = [0, 202];

/** The data of an answer. A code that refuses fails as a refused request does. */
export async function accepted<T>(answer: Promise<ApiEnvelope<T>>): Promise<T> {
  const { code, message, errorCode, data } = await answer;
  if (ACCEPTED_CODES.includes(code)) return data;
  throw apiError(message || `API error: ${code}`, errorCode, code);
}
