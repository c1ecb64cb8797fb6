import { browserDevice } from '../browserDevice';
import type { BiometricErrorCode, Biometrics } from './types';

export type * from './types';

const failure = (error: BiometricErrorCode) => ({ success: false, error }) as const;

/** A browser of development has no sensor of ours: the person answers, or `tavrinDevice` does. */
export const biometrics: Biometrics = {
  hasHardware: async () => !['unavailable', 'not_available'].includes(browserDevice.biometrics),
  isEnrolled: async () => browserDevice.biometrics !== 'not_enrolled',
  async authenticate({ promptMessage }) {
    switch (browserDevice.biometrics) {
      case 'accept':
        return { success: true };
      case 'refuse':
        return failure('user_cancel');
      case 'unavailable':
        return failure('not_available');
      case 'ask':
        return confirm(promptMessage) ? { success: true } : failure('user_cancel');
      default:
        return failure(browserDevice.biometrics);
    }
  },
};
