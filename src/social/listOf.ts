import { dataOf } from '@/services/api/dataOf';
import type { ApiEnvelope } from '@/services/api/types';

/** A list that the server has really given; anything else counts as a failure. */
export async function listOf<T>(answer: Promise<ApiEnvelope<T[]>>): Promise<T[]> {
  const data = await dataOf(answer);
  if (!Array.isArray(data)) throw new TypeError('The answer holds no list.');
  return data;
}
