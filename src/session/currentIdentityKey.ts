import { authStore } from './authStore';
import { biometricIdentityKey } from './biometricUnlock';

/** The key of whoever is signed in; after a sign-out still that of the last one. */
export const currentIdentityKey = async () =>
  biometricIdentityKey(await authStore.getSessionIdentity());
