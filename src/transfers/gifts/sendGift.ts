import { authStore } from '@/session';

import { directTransferIntents } from '../public/directTransferIntents';
import { createGiftSending } from './createGiftSending';
import { loadGiftSendContext } from './loadGiftSendContext';

export const sendGift = createGiftSending({
  loadGiftSendContext,
  isCurrentSession: authStore.isCurrentFinancialSession,
  directTransferIntents,
});
