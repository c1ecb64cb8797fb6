import { codedError } from '@/services/api/codedError';

export type DirectTransferErrorCode =
  // What was asked for can't be sent.
  | 'INVALID_REQUEST'
  | 'INVALID_AMOUNT'
  | 'INVALID_DECORATION'
  | 'INVALID_SESSION'
  // Nobody waits for it any more: no message.
  | 'ENVIRONMENT_CHANGED'
  | 'SESSION_CHANGED'
  | 'AUTHORIZATION_CANCELLED'
  // The stored payments.
  | 'INTENT_STORAGE_INVALID'
  | 'INTENT_ENVIRONMENT_UNKNOWN'
  | 'INTENT_NOT_FOUND'
  | 'UNRESOLVED_INTENT'
  | 'INVALID_REQUEST_KEY'
  | 'OPERATION_UNKNOWN'
  // Nobody knows whether the money moved.
  | 'ACCEPTANCE_UNCERTAIN';

export class DirectTransferIntentError extends codedError<DirectTransferErrorCode>(
  'DirectTransferIntentError',
) {}
