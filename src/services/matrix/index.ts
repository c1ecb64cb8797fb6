import { apiRequest } from '@/services/api';
import { callerOptions, type Caller } from '@/services/api/caller';
import type { NoticeChannel } from '@/services/api/types';

// The chat client isn't here yet: no conversation can be listed, and nothing in them ever changes.

export type ConversationSummary = {
  roomId: string;
  unreadCount: number;
  isSystem: boolean;
  isNoticeMirror: boolean;
};

type Subscribe = (listener: () => void) => () => void;
const neverChanges: Subscribe = () => () => {};

export const getPersonalNoticeChannel = (caller: Caller) =>
  apiRequest<NoticeChannel>('/wallet-notices/personal/channel', callerOptions(caller));

export const listConversations = async (
  _channel?: NoticeChannel,
): Promise<ConversationSummary[]> => {
  throw new Error('CHAT_UNAVAILABLE');
};

export const subscribeConversations = neverChanges;
export const subscribePersonalNoticeChanges = neverChanges;
export const subscribeClientReset = neverChanges;

export const revokeChatConsent = async (): Promise<void> => {};
