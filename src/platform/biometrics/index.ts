import { authenticateAsync, hasHardwareAsync, isEnrolledAsync } from 'expo-local-authentication';

import type { Biometrics } from './types';

export type * from './types';

export const biometrics: Biometrics = {
  hasHardware: () => hasHardwareAsync(),
  isEnrolled: () => isEnrolledAsync(),
  async authenticate(prompt) {
    const result = await authenticateAsync(prompt);
    return result.success ? { success: true } : { success: false, error: result.error };
  },
};
