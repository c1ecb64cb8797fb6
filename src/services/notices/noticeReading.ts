/*
 * Creates the app's shared notice reading from the real server calls and the session store, so its
 * importers signal and hear the same changes.
 */
import * as server from '@/services/api/notices';
import { authStore } from '@/session';

import { createNoticeReading } from './createNoticeReading';

export const {
  subscribePersonalNoticeChanges,
  notifyPersonalNoticeChanges,
  readPersonalWalletNotices,
  readConsumerNotices,
  readAllConsumerNotices,
  acknowledgePersonalActivity,
} = createNoticeReading({
  ...server,
  isCurrentFinancialSession: authStore.isCurrentFinancialSession,
});
