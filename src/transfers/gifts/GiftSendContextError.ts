/*
 * Gives each way in which preparing a gift can fail a typed code for callers to tell apart.
 */
import { codedError } from '@/services/api/codedError';

export type GiftSendContextErrorCode =
  | 'INVALID_ROUTE'
  | 'SESSION_UNAVAILABLE'
  | 'SESSION_CHANGED'
  | 'ASSETS_UNAVAILABLE'
  | 'FRIEND_UNAVAILABLE';

export class GiftSendContextError extends codedError<GiftSendContextErrorCode>(
  'GiftSendContextError',
) {}
