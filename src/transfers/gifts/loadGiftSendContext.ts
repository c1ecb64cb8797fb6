import { getChatFriends } from '@/services/api/chat';
import { getConsumerAssets } from '@/services/api/consumer';
import { authStore } from '@/session';

import { presentSession } from '../intents/presentSession';
import { createGiftSendContextLoader } from './createGiftSendContextLoader';

export const loadGiftSendContext = createGiftSendContextLoader({
  prepareFinancialSession: authStore.prepareFinancialSession,
  presentSession,
  getConsumerAssets,
  getChatFriends,
});
