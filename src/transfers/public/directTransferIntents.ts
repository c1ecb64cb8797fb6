import { isCurrentServerEnvironment } from '@/environment';
import { plainStore } from '@/platform/plainStore';
import { random } from '@/platform/random';
import { sendDirectChatTransfer, verifyChatTransfer } from '@/services/api/chatMoney';
import { sendDirectTransferBubble } from '@/services/matrix';

import { createDirectTransferIntentService } from '../chatIntents/createDirectTransferIntentService';
import { createVerifiedMessage } from '../chatIntents/createVerifiedMessage';
import { presentSession } from '../intents/presentSession';

export type { DirectTransferIntentRecord } from '../chatIntents/directIntentFormat';
export { DirectTransferIntentError } from '../chatIntents/DirectTransferIntentError';
export type { DirectTransferInput } from '../chatIntents/normalizeDirectTransferDraft';
export type { DirectTransferConfirmOptions } from '../chatIntents/types';

const checks = { presentSession, isCurrentEnvironment: isCurrentServerEnvironment };

/**
 * Pays chat friends, as a transfer or as a gift. New payments go through `payFriend`, which asks about equal
 * ones from the wallet first:
 *
 *     const engines = { chat: directTransferIntents, equalPayments };
 *     const record = await payFriend(engines, session, draft, {
 *       authorize: (paymentRequest, payer) =>
 *         authorization.authorize(payer, { paymentRequest, isActive }),
 *       acknowledgeUnresolved: unresolved.request,
 *       confirmBesideWallet: decisions.acknowledgeUnresolved,
 *     });
 *     if (record.messageState === 'SENT') …
 */
export const directTransferIntents = createDirectTransferIntentService({
  // Not the storage of one environment: that one is erased when a staging server changes.
  storage: plainStore,
  randomKey: random.uuid,
  ...checks,
  submit: sendDirectChatTransfer,
  verify: verifyChatTransfer,
  sendMessage: createVerifiedMessage({ ...checks, verifyChatTransfer, sendDirectTransferBubble }),
});
