import { getApiErrorCode, isOutcomeUnknown } from './apiError';

/** For requests that can be repeated without harm: a lost answer is worth a second try. */
export const askTwice = <T>(ask: () => Promise<T>): Promise<T> =>
  ask().catch((error: unknown) => {
    // Under another account the second request would change something of theirs.
    const isSameAccount = getApiErrorCode(error) !== 'SESSION_CHANGED';
    if (!isSameAccount || !isOutcomeUnknown(error)) throw error;
    return ask();
  });
