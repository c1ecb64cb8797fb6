/*
 * Gives the loader of the gift context its real session, asset and friend calls; how they are used
 * is up to `createGiftSendContextLoader`.
 */
import { getConsumerAssets } from '@/services/api/assets';
import { getChatFriends } from '@/services/api/friends';
import { authStore } from '@/session';

import { presentSession } from '../intents/presentSession';
import { createGiftSendContextLoader } from './createGiftSendContextLoader';

export const loadGiftSendContext = createGiftSendContextLoader({
  prepareFinancialSession: authStore.prepareFinancialSession,
  presentSession,
  getConsumerAssets,
  getChatFriends,
});
