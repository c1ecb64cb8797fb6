import type { Translate } from '@/i18n';
import type { ConsumerNotice, NoticeSummary } from '@/services/api/types';
import type { ConversationSummary } from '@/services/matrix';
import { conversationPreview } from '@/services/matrix/conversationPreview';
import { walletNoticeAmount, walletNoticeTitle } from '@/services/notices/walletNoticeTexts';

import { isAboutWallet, personalNoticeTitle } from '../notices/personalNotices';

type Sources = {
  /** Null until it is known. */
  summary: NoticeSummary | null;
  /** What the notice bot says in its room, which is known by its id before it is listed. */
  conversations: readonly ConversationSummary[];
  noticeRoomId: string | undefined;
};

function summarize(notice: ConsumerNotice, t: Translate): string {
  const { kind, actor, merchant, tokenName, tokenSymbol } = notice;
  if (kind === 'EVENT_TICKET_CANCELLED' || kind === 'EVENT_TICKET_INVITED') {
    return personalNoticeTitle(notice, t);
  }
  const parts = [
    isAboutWallet(notice) ? walletNoticeTitle(notice, t) : personalNoticeTitle(notice, t),
    actor?.nickname || merchant?.name,
    tokenName || tokenSymbol,
    walletNoticeAmount(notice),
  ];
  return parts.filter(Boolean).join(' · ');
}

/** The row of the notice centre: whichever of the newest notice and the bot's last words came later. */
export function noticeCentre({ summary, conversations, noticeRoomId }: Sources, t: Translate) {
  const room = conversations.find(
    ({ roomId, isSystem, lastMessage }) => isSystem && roomId === noticeRoomId && lastMessage,
  );
  const { lastNotice, unreadCount = 0 } = summary?.available ? summary : {};
  const noticeAt = Date.parse(lastNotice?.occurredAt ?? '');
  const hasUnread = unreadCount > 0 || (room?.unreadCount ?? 0) > 0;

  if (lastNotice && noticeAt >= (room?.lastTimestamp ?? 0)) {
    return { hasUnread, at: noticeAt, text: summarize(lastNotice, t) };
  }
  if (room) {
    return {
      hasUnread,
      at: room.lastTimestamp,
      text: conversationPreview(room, t),
    };
  }
  return { hasUnread, text: t(noticeRoomId ? 'chatx.noticeEmpty' : 'chatx.noticeUnavailable') };
}
