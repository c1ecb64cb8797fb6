/*
 * Binds the claim link parsers to the two API hosts in the Expo config and passes on the helpers
 * that need no host, so callers find both here.
 */
import Constants from 'expo-constants';

import { createClaimLinks } from './createClaimLinks';
import type { ServerSettings } from './createServerEnvironment';

export {
  isClaimId,
  publicClaimRoute,
  type PublicClaimTarget,
  validWelcomeGiftTarget,
  welcomeGiftRoute,
  type WelcomeGiftTarget,
} from './createClaimLinks';

/**
 * Runs at import, and throws there if the config has no extra.
 */
const { productionApiHost, stagingApiHost } = Constants.expoConfig?.extra as ServerSettings;

export const {
  parseWelcomeGiftLink,
  parsePublicClaimLink,
  parsePrintedClaimLink,
  parsePublicClaimDeepLink,
  parseInstallClaim,
} = createClaimLinks({ production: productionApiHost, staging: stagingApiHost });
