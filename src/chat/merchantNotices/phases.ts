import { getApiErrorStatus } from '@/services/api/apiError';

/** Why there is nothing to show. */
export type EmptyPhase = 'loading' | 'empty' | 'unavailable' | 'revoked' | 'identity' | 'error';

/** The server gives such notices only to people who act for a merchant, and that can end. */
export const isRevocation = (error: unknown) =>
  [401, 403, 404].includes(getApiErrorStatus(error) ?? 0);

export const phaseAfter = (error: unknown): EmptyPhase =>
  isRevocation(error) ? 'revoked' : 'error';
