import type { ApiEnvelope } from '@/services/api/types';

/**
 * The data of an answer with code 0. Another code fails without a status: only that of the request
 * itself tells of changes made elsewhere.
 */
export async function succeeded<T>(answer: Promise<ApiEnvelope<T>>): Promise<T> {
  const { code, data } = await answer;
  if (code !== 0) throw new Error(`Refused with code ${code}`);
  return data;
}

/** The same for answers that mean nothing without data. */
export async function answered<T>(answer: Promise<ApiEnvelope<T>>): Promise<NonNullable<T>> {
  const data = await succeeded(answer);
  if (data == null) throw new Error('The answer holds no data');
  return data;
}
