import { serverEnvironment } from '@/environment';
import { t } from '@/i18n';
import { accountScreenStore, sessionCore } from '@/session/sessionCore';

import { createApiClient } from './createApiClient';

/** How long calls wait that end on the chain: transfers, payments, claims. */
export const CHAIN_TIMEOUT_MS = 120_000;

export const { apiRequest } = createApiClient({
  fetch: (...request) => fetch(...request), // looked up at each call, so that a replaced one counts
  environment: serverEnvironment,
  accountScreens: accountScreenStore,
  session: sessionCore,
  t,
});

/** Removes the stored token if it still is the expected one. */
export const clearStoredToken = sessionCore.clearAccessToken;
