/*
 * Turns a broken condition into an error with a code, and narrows types.
 */
import {
  type DirectTransferErrorCode,
  DirectTransferIntentError,
} from './DirectTransferIntentError';

export function check(isGood: boolean, code: DirectTransferErrorCode): asserts isGood {
  if (!isGood) throw new DirectTransferIntentError(code);
}
