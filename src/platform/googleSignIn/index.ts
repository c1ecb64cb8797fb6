/*
 * Passes the sign-in to a native module that is looked up once, on load; without it, only the
 * sign-in itself fails.
 */
import { requireOptionalNativeModule } from 'expo';

import type { SignInWithGoogle } from './types';

const service = requireOptionalNativeModule<{ signIn: SignInWithGoogle }>('TavrinGoogleSignIn');

export const signInWithGoogle: SignInWithGoogle = async (clientId, nonce) => {
  if (!service) throw new Error('This build has no Google sign-in');
  return service.signIn(clientId, nonce);
};
