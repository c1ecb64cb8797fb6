import { accepted } from './accepted';
import type { ApiEnvelope } from './types';

/** A list that the server has really given; anything else counts as a failure. */
export async function listOf<T>(answer: Promise<ApiEnvelope<T[]>>): Promise<T[]> {
  const data = await accepted(answer);
  if (!Array.isArray(data)) throw new TypeError('The answer holds no list');
  return data;
}
