import { accepted } from './accepted';
import type { ApiEnvelope } from './types';

/** The data of an answer that means nothing without any. */
export async function answered<T>(answer: Promise<ApiEnvelope<T>>): Promise<NonNullable<T>> {
  const data = await accepted(answer);
  if (data == null) throw new TypeError('The answer holds no data');
  return data;
}
