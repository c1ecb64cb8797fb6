import { codedError } from '@/services/api/codedError';

export type WalletTransferErrorCode =
  // What was asked for can't be paid.
  | 'INVALID_REQUEST'
  | 'INVALID_ADDRESS'
  | 'INVALID_AMOUNT'
  | 'INVALID_IDENTIFIER'
  | 'INVALID_SCOPE'
  | 'LOCK_MISMATCH'
  | 'SOURCE_MISMATCH'
  // Nobody waits for it any more: no message.
  | 'ENVIRONMENT_CHANGED'
  | 'SESSION_CHANGED'
  | 'WORKFLOW_CHANGED'
  // The stored payments.
  | 'INTENT_STORAGE_INVALID'
  | 'INTENT_NOT_FOUND'
  | 'UNRESOLVED_INTENT'
  | 'DUPLICATE_KEY'
  // What the server answered.
  | 'ORDER_BINDING_MISMATCH'
  | 'ACCEPTANCE_UNCERTAIN'
  | 'REQUEST_REJECTED'
  | 'INVALID_RESPONSE';

export class WalletTransferIntentError extends codedError<WalletTransferErrorCode>(
  'WalletTransferIntentError',
) {}
