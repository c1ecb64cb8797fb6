import { getChatFriends } from '@/services/api/chat';
import { getConsumerAssets } from '@/services/api/consumer';
import { authStore } from '@/session';

import { createGiftSendContextLoader } from './createGiftSendContextLoader';

export const loadGiftSendContext = createGiftSendContextLoader({
  authStore,
  getConsumerAssets,
  getChatFriends,
});
