/*
 * Decides from a message and its room which actions the menu offers, without any state or side
 * effects.
 */
import type { ChatMessage } from '@/services/matrix';

import type { ChatRoom } from '../RoomContext';

export type MessageAction = 'reply' | 'copy' | 'report' | 'block';

export const canReplyTo = (message: ChatMessage): boolean =>
  (message.kind === 'text' || message.kind === 'image') &&
  message.status === 'sent' &&
  message.eventId !== '' &&
  !message.walletNoticeRef &&
  !message.ledgerInteractionRef;

/** What the menu of a message offers, from top to bottom. Without anything it doesn't open. */
export function messageActions(
  message: ChatMessage,
  { isReadOnly, peer, group }: Pick<ChatRoom, 'isReadOnly' | 'peer' | 'group'>,
): MessageAction[] {
  if (isReadOnly) return [];
  const isOthers = !message.isMe;
  // The order of these keys is the order in the menu. A friend's sent text in a private room gets
  // all four, one's own sent image only 'reply'.
  const offered: Record<MessageAction, boolean> = {
    reply: canReplyTo(message),
    copy: message.kind === 'text' && message.body !== '',
    report: isOthers && Boolean(peer || group),
    block: isOthers && Boolean(peer && !group),
  };
  return (Object.keys(offered) as MessageAction[]).filter((action) => offered[action]);
}
