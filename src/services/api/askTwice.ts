import { isOutcomeUnknown } from './apiError';

/** For requests whose repetition gets the first one's answer: a lost answer is worth a second try. */
export const askTwice = <T>(ask: () => Promise<T>): Promise<T> =>
  ask().catch((error: unknown) => {
    if (!isOutcomeUnknown(error)) throw error;
    return ask();
  });
