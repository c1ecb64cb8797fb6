import { browserDevice } from '../browserDevice';
import { systemAlert } from '../systemAlert';
import type { BiometricErrorCode, BiometricResult, Biometrics } from './types';

export type * from './types';

const failure = (error: BiometricErrorCode) => ({ success: false, error }) as const;

const askPerson = (promptMessage: string) =>
  new Promise<BiometricResult>((resolve) =>
    systemAlert(promptMessage, 'This box plays the phone’s question for a finger or a face.', [
      { text: 'Pass', onPress: () => resolve({ success: true }) },
      { text: 'Cancel', style: 'cancel', onPress: () => resolve(failure('user_cancel')) },
    ]),
  );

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
        return askPerson(promptMessage);
      default:
        return failure(browserDevice.biometrics);
    }
  },
};
