/*
 * Hands the gift sender its real context loader, `directTransferIntents` and `equalPayments`,
 * ready for the screen to call.
 */
import { directTransferIntents } from '../public/directTransferIntents';
import { equalPayments } from '../ways/equalPayments';
import { createGiftSending } from './createGiftSending';
import { loadGiftSendContext } from './loadGiftSendContext';

export const sendGift = createGiftSending({
  loadGiftSendContext,
  directTransferIntents,
  equalPayments,
});
