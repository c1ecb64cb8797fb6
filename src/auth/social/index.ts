/*
 * Builds the two social services from the app's own stores, session and API client, and exports
 * their functions ready to call. What the server offers goes to the plain store, the pending
 * sign-in with its verifier to the secure one.
 */
import { serverEnvironment } from '@/environment';
import { browserSession } from '@/platform/browserSession';
import { signInWithGoogle } from '@/platform/googleSignIn';
import { plainStore } from '@/platform/plainStore';
import { random } from '@/platform/random';
import { secureStore } from '@/platform/secureStore';
import { apiRequest } from '@/services/api/client';
import { authStore, getSessionSnapshot } from '@/session';
import { askToOpen } from '@/session/appLock';

import { createSocialCapabilities } from './capabilities';
import { createSocialSignIn } from './createSocialSignIn';

export type { AccountLink } from './createSocialSignIn';

export const socialProviders = createSocialCapabilities({
  apiRequest,
  environment: serverEnvironment,
  plainStore,
});

/**
 * One instance serves all callers: `finishSocial` shares exchanges through a map inside it, and a
 * second instance would send the same ticket again.
 */
export const { startSocial, finishSocial } = createSocialSignIn({
  apiRequest,
  environment: serverEnvironment,
  secureStore,
  session: authStore,
  getSessionSnapshot,
  // A device that can't ask any more wants a sign-in, and this is one.
  passLock: async (account) => (await askToOpen(account)) !== 'refused',
  random,
  browserSession,
  signInWithGoogle,
});
