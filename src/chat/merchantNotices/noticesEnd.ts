import { isSessionMissing } from '@/loading/answerOf';
import { apiError, getApiErrorCode, getApiErrorStatus } from '@/services/api/apiError';

/** Why the merchants' platform tells this account nothing. Everything else is worth another try. */
export type NoticesEnd = 'identity' | 'revoked' | 'unavailable';

const UNAVAILABLE = 'NOTICES_UNAVAILABLE';

/** The server has such notices, but not for this account. */
export const noticesUnavailable = () => apiError('No notices are offered', UNAVAILABLE);

/** The server gives them only to people who act for a merchant, and that can end at any time. */
export function noticesEndAfter(error: unknown): NoticesEnd | null {
  if (isSessionMissing(error)) return 'identity';
  if (getApiErrorCode(error) === UNAVAILABLE) return 'unavailable';
  return [401, 403, 404].includes(getApiErrorStatus(error) ?? 0) ? 'revoked' : null;
}

/** The list has changed under its cursor, and has to be read from its start. */
export const isListOutdated = (error: unknown) => getApiErrorStatus(error) === 409;
