import type { ApiEnvelope } from './types';

/**
 * The data of an answer with code 0. Any other fails with the server's own words, or with none: for
 * pages that have their own text for that.
 */
export async function dataOf<T>(answer: Promise<ApiEnvelope<T>>): Promise<T> {
  const { code, message, data } = await answer;
  if (code !== 0) throw new Error(message ?? '');
  return data;
}
