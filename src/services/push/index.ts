import { afterFirstScreen } from '@/loading/firstScreen';
import { appInfo } from '@/platform/appInfo';
import { openAddress } from '@/platform/navigation';
import { pushMessages } from '@/platform/pushMessages';
import { registerPushDevice, unregisterPushDevice } from '@/services/api/consumer';
import { authStore } from '@/session';

import { requestBadgeRefresh } from './badges';
import { createPushService } from './createPushService';
import { createPushIntent } from './pushIntent';

export { onBadgeRefresh, publishAppBadge, requestBadgeRefresh, useAppBadgeSummary } from './badges';
export { notifyFriendRequestsChanged, subscribeFriendRequestsChanged } from './friendRequestEvents';
export { resolvePaymentRequestIntent } from './routeFromNotification';

export const pushIntent = createPushIntent();

export const { setupPush, teardownPush, onPaymentRequestPush } = createPushService({
  messages: pushMessages,
  isPreviewClient: appInfo.isPreviewClient,
  appBundle: appInfo.settings.applicationId,
  session: authStore,
  registerDevice: registerPushDevice,
  unregisterDevice: unregisterPushDevice,
  intent: pushIntent,
  requestBadgeRefresh,
  openRoute: openAddress,
  whenIdle: afterFirstScreen,
  now: Date.now,
});
