import { serverEnvironment } from '@/environment';
import { t } from '@/i18n';
import { accountScreenStore, sessionCore } from '@/session/sessionCore';

import { createApiClient } from './createApiClient';

export { CHAIN_TIMEOUT_MS } from './createApiClient';

export const { apiRequest } = createApiClient({
  fetch: (...request) => fetch(...request), // looked up at each call, so that a replaced one counts
  environment: serverEnvironment,
  accountScreens: accountScreenStore,
  session: sessionCore,
  t,
});

/** Removes the stored token if it still is the expected one. */
export const clearStoredToken = sessionCore.clearAccessToken;
