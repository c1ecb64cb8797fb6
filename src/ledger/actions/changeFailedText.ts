import type { TextKey } from '@/i18n';
import { getApiErrorStatus } from '@/services/api';

/** Somebody else, or another device, may have changed the entry: then trying again is no use. */
export const changeFailedText = (error: unknown, otherwise: TextKey): TextKey =>
  getApiErrorStatus(error) === 409 ? 'ledger.postChangedRetry' : otherwise;
