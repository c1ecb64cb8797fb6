import { getApiErrorStatus } from '@/services/api/apiError';

const REFUSALS = [400, 403, 404, 410, 422];

/**
 * Whether the server has denied what a message says about money. A server that is busy, wants a new
 * token or can't be reached has said nothing about it: what is known stays, and is asked for again.
 */
export const isDenied = (error: unknown) => REFUSALS.includes(getApiErrorStatus(error) ?? 0);
