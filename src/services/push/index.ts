/*
 * Wires the push service to the real device, storage, session and server, and gathers what the
 * rest of the app uses of push messages: badges, friend request events and payment requests. The
 * service is created once, when the module is first loaded, so its listeners and its queue of
 * device operations are shared by its callers.
 */
import { afterFirstScreen } from '@/loading/firstScreen';
import { appInfo } from '@/platform/appInfo';
import { openAddress } from '@/platform/navigation';
import { plainStore } from '@/platform/plainStore';
import { pushMessages } from '@/platform/pushMessages';
import { accepted } from '@/services/api/accepted';
import { registerPushDevice, unregisterPushDevice } from '@/services/api/push';
import { accountScreenStore, authStore } from '@/session';

import { requestBadgeRefresh } from './badges';
import { createPushService } from './createPushService';
import { createPushIntent } from './pushIntent';

export { onBadgeRefresh, publishAppBadge, requestBadgeRefresh, useAppBadgeSummary } from './badges';
export { notifyFriendRequestsChanged, subscribeFriendRequestsChanged } from './friendRequestEvents';
export { resolvePaymentRequestIntent } from './routeFromNotification';

/**
 * Has to be the same object that the service below gets: the service leaves the dropbox focus in
 * it for whoever reads it from here.
 */
export const pushIntent = createPushIntent();

export const { setupPush, teardownPush, silenceDevice, onPaymentRequestPush } = createPushService({
  messages: pushMessages,
  storage: plainStore,
  isPreviewClient: appInfo.isPreviewClient,
  appBundle: appInfo.settings.applicationId,
  session: authStore,
  accountScreens: accountScreenStore,
  registerDevice: registerPushDevice,
  // A refusal must reject here, or the service would note a withdrawal that never took place
  // instead of ordering the token's disposal.
  unregisterDevice: (deviceToken, caller) => accepted(unregisterPushDevice(deviceToken, caller)),
  intent: pushIntent,
  requestBadgeRefresh,
  openRoute: openAddress,
  whenIdle: afterFirstScreen,
  now: Date.now,
});
