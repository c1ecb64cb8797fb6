type Failure = {
  httpStatus?: number;
  errcode?: string;
  data?: { retry_after_ms?: number };
} | null;

const MOST_RETRIES = 4;

/** The chat server has said no. Any other failure may have lost only its answer. */
export function isRefusal(error: unknown): boolean {
  const { httpStatus = 0 } = (error as Failure) ?? {};
  return httpStatus >= 400 && httpStatus < 500;
}

/** How long the chat server wants to be left alone, when that is why it refused. */
export function namedPauseMs(error: unknown): number | null {
  const { httpStatus, errcode, data } = (error as Failure) ?? {};
  if (httpStatus !== 429 && errcode !== 'M_LIMIT_EXCEEDED') return null;
  return data?.retry_after_ms ?? 5000;
}

/** When to send the same again; null when that is up to the user. */
export function retryPauseMs(error: unknown, attempt: number): number | null {
  const { httpStatus = 0 } = (error as Failure) ?? {};
  if (attempt > MOST_RETRIES) return null;
  return namedPauseMs(error) ?? (httpStatus >= 500 ? 1000 * 2 ** attempt : null);
}

export const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
