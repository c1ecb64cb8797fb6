// The chat. Whoever imports this file doesn't load the chat library: the first client does.
import { serverEnvironment } from '@/environment';
import { t } from '@/i18n';
import { foreground } from '@/platform/foreground';
import { readFile } from '@/platform/readFile';
import { callerOptions, type Caller } from '@/services/api/caller';
import { getChatSession } from '@/services/api/chat';
import { apiRequest } from '@/services/api/client';
import { getChatFriends } from '@/services/api/friends';
import type { NoticeChannel } from '@/services/api/types';
import { blockList } from '@/services/friends';
import { requestBadgeRefresh } from '@/services/push/badges';
import { accountScreenStore, authStore, registerLogoutHook } from '@/session';
import { recordCrashError } from '@/session/crashReporting';

import { autoJoinInvites } from './client/autoJoinInvites';
import { createClientKeeper } from './client/createClientKeeper';
import { createConversations } from './rooms/createConversations';
import { createMessageSearch } from './rooms/createMessageSearch';
import { createOutbox } from './sending/createOutbox';
import { createRoomNews } from './rooms/createRoomNews';
import { createRoomReading } from './rooms/createRoomReading';
import { createSending } from './sending/createSending';
import { loadInviteAllowList } from './client/inviteTrust';
import { createLocalImages } from './sending/localImages';

export { grantChatConsent, hasChatConsent, revokeChatConsent } from './chatConsent';
export type { MatrixClientBinding } from './client/clientBinding';
export { conversationPreview } from './conversationPreview';
export type { MatrixSessionBinding } from './client/createClientKeeper';
export type { ConversationSummary } from './rooms/createConversations';
export { MAX_SEARCH_PAGES } from './rooms/createMessageSearch';
export type { ImageFile, TextOptions } from './sending/createSending';
export type { LedgerInteractionReference, TrustedWalletNoticeReference } from './noticeReferences';
export { isSubscriptionRequest, readMoneyMessage } from './readCustomMessage';
export type { CustomMessage, MoneyMessage } from './readCustomMessage';
export type { ReplyReference } from './replyReference';
export { imageHttpUrl, type ChatMessage } from './toChatMessage';

export const getPersonalNoticeChannel = (caller: Caller) =>
  apiRequest<NoticeChannel>('/wallet-notices/personal/channel', callerOptions(caller));

/**
 * Outbox and keeper need each other. The arrow reads `keeper` only when it is called, so the
 * keeper may be declared after the outbox; asking for a client while `createOutbox` still runs
 * would throw, as the constant has no value yet.
 */
const outbox = createOutbox({ getMatrixClient: (binding) => keeper.getMatrixClient(binding) });
const keeper = createClientKeeper({
  session: authStore,
  environment: serverEnvironment,
  getChatSession,
  loadLibrary: () => import('./client/newMatrixClient'),
  accompany: (client) => [
    autoJoinInvites(client, () =>
      loadInviteAllowList({ getChatFriends, getPersonalNoticeChannel }),
    ),
    outbox.follow(client),
  ],
  recordCrashError,
});
/**
 * Handed out as bare functions that lose the keeper as their `this`, so its methods must not rely
 * on it.
 */
export const {
  getMatrixClient,
  getMatrixClientIfReady,
  getMatrixSyncState,
  resetMatrixClient,
  retryMatrixClient,
  subscribeClientReset,
} = keeper;

/**
 * Kept as a whole because `startAnew` needs `forgetConversations`, which isn't exported from here.
 */
const conversations = createConversations(keeper, blockList, outbox, t);
export const { listConversations, toConversationSummary } = conversations;
export const searchConversationMessages = createMessageSearch(keeper, blockList);

export const { subscribeConversations, subscribeRoom, waitForRoom } = createRoomNews(
  keeper,
  blockList,
  outbox,
);
export const { roomMessages, loadOlderMessages, markRoomRead, shareConversationActivity } =
  createRoomReading(keeper, blockList, outbox, requestBadgeRefresh);

/**
 * Takes a snapshot of account screens and server now, and returns a check for later, which is true
 * only while both are still current. Call it before waiting for anything: a snapshot taken after a
 * switch would match the new account and notice nothing.
 */
function holdAccount() {
  const screens = accountScreenStore.getSnapshot();
  const server = serverEnvironment.getServerEnvironmentSnapshot();
  return () =>
    accountScreenStore.isCurrent(screens) && serverEnvironment.isCurrentServerEnvironment(server);
}

/**
 * One instance serves both sides: sending gets it below, and the exported functions work on the
 * same one.
 */
const localImages = createLocalImages();
export const { localImageUri, forgetLocalImage, clearLocalImages } = localImages;
export const {
  sendText,
  sendImage,
  resendFailedEvent,
  sendDirectTransferBubble,
  sendTransferBubble,
  sendGiftBubble,
  sendTransferClaimBubble,
  sendMerchantCard,
  sendMerchantIdentityCard,
  sendTokenCard,
  sendContactCard,
} = createSending({
  clients: keeper,
  outbox,
  session: authStore,
  holdAccount,
  getChatSession,
  readFile,
  localImages,
});

/**
 * Previews are kept by room id alone, so in a room that two accounts share, the next user could
 * see the last one's preview. They are cleared at once, but the client's reset isn't awaited:
 * whoever calls this goes on before it has finished.
 */
function startAnew() {
  conversations.forgetConversations();
  outbox.endAuthor();
  void resetMatrixClient();
}
registerLogoutHook(startAnew);
// A change of server clears the outbox too, whereas a logout only ends its author.
serverEnvironment.subscribeServerEnvironment(() => {
  startAnew();
  outbox.clear();
});
// Only coming to the foreground retries; going to the background passes false and does nothing.
foreground.subscribe((isForeground) => isForeground && keeper.retryConnection());
