type Failure = {
  httpStatus?: number;
  errcode?: string;
  data?: { retry_after_ms?: number };
} | null;

const MOST_RETRIES = 4;
const SHORTEST_PAUSE_MS = 1000;
/** A longer one is asked about again: no timer waits for a month. */
const LONGEST_PAUSE_MS = 60 * 60_000;

/** The chat server has said no. Any other failure may have lost only its answer. */
export function isRefusal(error: unknown): boolean {
  const { httpStatus = 0 } = (error as Failure) ?? {};
  return httpStatus >= 400 && httpStatus < 500;
}

const isTooBusy = ({ httpStatus, errcode }: NonNullable<Failure>) =>
  httpStatus === 429 || errcode === 'M_LIMIT_EXCEEDED';

/** The chat server has only said "later", and when. */
export function isPutOff(error: unknown): boolean {
  const failure = (error as Failure) ?? {};
  return isTooBusy(failure) && typeof failure.data?.retry_after_ms === 'number';
}

/** How long the chat server wants to be left alone, when that is why it refused. */
export function namedPauseMs(error: unknown): number | null {
  const failure = (error as Failure) ?? {};
  if (!isTooBusy(failure)) return null;
  const wantedMs = failure.data?.retry_after_ms;
  const pauseMs = typeof wantedMs === 'number' ? wantedMs : 5000;
  return Math.min(Math.max(pauseMs, SHORTEST_PAUSE_MS), LONGEST_PAUSE_MS);
}

/** When to send the same again; null when that is up to the user. */
export function retryPauseMs(error: unknown, failedTries: number): number | null {
  const { httpStatus = 0 } = (error as Failure) ?? {};
  if (failedTries > MOST_RETRIES) return null;
  return namedPauseMs(error) ?? (httpStatus >= 500 ? 1000 * 2 ** failedTries : null);
}

export const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
