// Below the API client, which reads and clears the token here. `authStore.ts` joins the rest.
import { environmentAsyncStorage, environmentSecureStore, serverEnvironment } from '@/environment';

import { createAccountScreens } from './createAccountScreens';
import { createSessionCore } from './createSessionCore';

export const accountScreenStore = createAccountScreens();

export const sessionCore = createSessionCore({
  storage: { secrets: environmentSecureStore, records: environmentAsyncStorage },
  environment: serverEnvironment,
  accountScreens: accountScreenStore,
});
