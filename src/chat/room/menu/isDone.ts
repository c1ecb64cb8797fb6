import type { ApiEnvelope } from '@/services/api/types';

/** Whether the server has done what it was asked for. */
export const isDone = (request: Promise<ApiEnvelope<unknown>>): Promise<boolean> =>
  request.then(
    ({ code }) => code === 0,
    () => false,
  );
