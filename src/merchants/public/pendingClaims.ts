/*
 * Puts the handling of pending claims together from factories, and exports the functions they
 * return. Both stores write through the same `storage`, which pairs the device store with the
 * server environment. Recovery and link redirection are both given the `rememberPublicClaim` of
 * the first store, so whatever they save ends up in one place.
 */
import { serverEnvironment } from '@/environment';
import {
  parseInstallClaim,
  parsePublicClaimDeepLink,
  parsePublicClaimLink,
  parseWelcomeGiftLink,
} from '@/environment/claimLinks';
import { clipboard } from '@/platform/clipboard';
import { readInstallReferrer } from '@/platform/installReferrer';
import { iosAppClipClaimModule, pasteboardHasProbableWebURL } from '@/platform/otherPhones';
import { plainStore } from '@/platform/plainStore';

import { createClaimRecovery } from '../claims/pending/createClaimRecovery';
import { createPublicClaimStore } from '../claims/pending/createPublicClaimStore';
import { createRedirectSystemPath } from '../claims/pending/createRedirectSystemPath';
import { createWelcomeGiftStore } from '../claims/pending/createWelcomeGiftStore';

// Claims wait on the device until somebody is signed in, and until the page that shows them clears them.

const storage = { plainStore, environment: serverEnvironment };

/**
 * The `remember` functions taken out here are passed on further down, so this call has to stay
 * above the others that use them; a `const` read before its line throws while the module loads.
 */
export const {
  rememberPublicClaim,
  takePendingPublicClaim,
  clearPendingPublicClaim,
  rememberAppClipPublicClaim,
  takePendingAppClipClaim,
  bindAppClipClaim,
  finishAppClipClaim,
} = createPublicClaimStore(storage);

export const { rememberWelcomeGift, takeWelcomeGift, clearWelcomeGift } =
  createWelcomeGiftStore(storage);

/**
 * The platform readers come in as arguments, so the recovery is handed its sources here and does
 * not have to choose them.
 */
export const {
  recoverInstallClaim,
  recoverClipboardClaim,
  recoverAppClipClaim,
  discardAppClipHandoff,
} = createClaimRecovery({
  plainStore,
  parseInstallClaim,
  parsePublicClaimLink,
  rememberPublicClaim,
  rememberAppClipPublicClaim,
  readInstallReferrer,
  pasteboardHasProbableWebURL,
  readClipboard: clipboard.readText,
  iosAppClipClaimModule,
});

/** The route for a link that opens the app. */
export const redirectSystemPath = createRedirectSystemPath({
  parseWelcomeGiftLink,
  parsePublicClaimDeepLink,
  rememberPublicClaim,
});
