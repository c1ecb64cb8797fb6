import { browserDevice } from '../device/index.web';
import type { Biometrics } from './types';

export type { Biometrics } from './types';

export const biometrics: Biometrics = {
  hasHardware: async () => browserDevice.biometrics.hasHardware,
  isEnrolled: async () => browserDevice.biometrics.isEnrolled,
  async authenticate({ promptMessage }) {
    const { isEnrolled, answers } = browserDevice.biometrics;
    if (!isEnrolled) return { success: false, error: 'not_enrolled' };
    const asked = () => (globalThis.confirm(promptMessage) ? 'success' : 'user_cancel');
    const answer = answers.shift() ?? asked();
    return answer === 'success' ? { success: true } : { success: false, error: answer };
  },
};
