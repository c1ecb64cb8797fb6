/*
 * Draws one message of a room as a row: an avatar, the sender's name in a group, the bubble that
 * can be pressed, and a line below with the time or an offer to resend. `Message` settles what a
 * tap and a long press do and hands the same answers to the bubble, so that its look and its
 * behaviour agree. References to notices and posts get past `isTrusted` or are replaced by an
 * empty object. The smaller parts ask `useRoom` themselves, so they need nothing but the message
 * or its id.
 */
import { parseLedgerPostShareLink, parseProfileShareLink } from '@tavrin/shared-domain';
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatLocalizedTime } from '@/i18n/dates';
import { openRoute } from '@/platform/navigation';
import type { ChatMessage } from '@/services/matrix';
import { AppText } from '@/ui/AppText';
import { RowWall } from '@/ui/RowWall';

import { messageActions } from '../menu/messageActions';
import { type ChatRoom, memberName, memberOf, useRoom } from '../RoomContext';
import { LONG_PRESS_MS, MessageBubble } from './MessageBubble';
import { RowAvatar } from './RowAvatar';
import { useRoomStyles } from './roomStyles';

/** Only the notice bot's own words in the confirmed notice room may name notices and posts. */
const isTrusted = ({ kind, status, isMe }: ChatMessage, { noticeChannel }: ChatRoom) =>
  noticeChannel !== null && kind === 'text' && status === 'sent' && !isMe;

/** Opens the post or the person that a message is about, on top of the room. */
function subjectOpener(
  { kind, status, body }: ChatMessage,
  { walletNoticeRef, ledgerInteractionRef }: Partial<ChatMessage>,
) {
  // This comes before the body is read: a message with a notice reference opens nothing on a tap,
  // even if its words hold a share link.
  if (kind !== 'text' || status !== 'sent' || walletNoticeRef) return undefined;
  // Wins over a link in the body. It is taken from `references`, not from the message, so the
  // caller's check decides whether it is seen here at all.
  if (ledgerInteractionRef) {
    const { postId, targetKind } = ledgerInteractionRef;
    // The kind chooses the parameter's name: 'FAVORITE' with post '7' gives `favorite: '7'`,
    // another kind gives `post: '7'`.
    const name = targetKind === 'FAVORITE' ? 'favorite' : 'post';
    return () => openRoute('/(tabs)/ledger', { [name]: postId, comments: '1' });
  }
  // Links in the body count whoever wrote them. The profile is tried when no post is found; with
  // neither, undefined leaves the row without a tap.
  const post = parseLedgerPostShareLink(body);
  if (post) return () => openRoute('/(tabs)/ledger', { post });
  const userId = parseProfileShareLink(body);
  return userId ? () => openRoute('/ledger-profile', { userId }) : undefined;
}

type Props = { message: ChatMessage };

/**
 * The memo compares props shallowly, so a changed message must come as a new object to be drawn
 * again. `Message` is a component of its own so that its hooks run beneath `RowWall`.
 */
export const MessageRow = memo(function MessageRow({ message }: Props) {
  return (
    <RowWall of={message}>
      <Message message={message} />
    </RowWall>
  );
});

function Message({ message }: Props) {
  const room = useRoom();
  const styles = useRoomStyles();
  const { eventId, isMe, sender } = message;
  // Both the tap and the bubble take their references from here, so neither acts on one that fails
  // the check.
  const references = isTrusted(message, room) ? message : {};
  const openSubject = subjectOpener(message, references);
  const speaker = memberName(room, memberOf(room, sender));
  // Undefined rather than a handler that would open an empty menu: `canPress` below relies on it.
  const openMenu =
    messageActions(message, room).length > 0 ? () => room.openMenu(message) : undefined;
  const canPress = Boolean(openSubject || openMenu);

  return (
    <View style={[styles.row, isMe && styles.rowMe]}>
      {!isMe && <OthersAvatar message={message} />}
      <View style={[styles.column, isMe && styles.columnMe]}>
        {!isMe && room.groupId && speaker ? (
          <AppText
            testID={`chatx-sender-${eventId}`}
            preset="caption"
            numberOfLines={1}
            style={styles.sender}
          >
            {speaker}
          </AppText>
        ) : null}
        <Pressable
          testID={`chatx-msg-${eventId}`}
          role={openSubject && 'link'}
          // Not `disabled`: for screen readers that would count for the buttons of a card in here, too.
          tabIndex={canPress ? 0 : -1}
          delayLongPress={LONG_PRESS_MS}
          onPress={openSubject}
          onLongPress={openMenu}
          style={[styles.press, !canPress && styles.still]}
        >
          <MessageBubble
            message={message}
            references={references}
            isLink={openSubject !== undefined}
            onLongPress={openMenu}
          />
        </Pressable>
        <Status message={message} />
      </View>
      {isMe && <OwnAvatar eventId={eventId} />}
    </View>
  );
}

function Status({ message }: Props) {
  const { t, i18n } = useTranslation();
  const styles = useRoomStyles();
  const { resend } = useRoom();
  const { eventId, status, timestamp } = message;
  // Any status but 'failed' shows the time, so a message that isn't sent yet has one, too.
  if (status !== 'failed') {
    const clock = { hour: '2-digit', minute: '2-digit' } as const;
    return (
      <AppText preset="meta" style={styles.time}>
        {formatLocalizedTime(timestamp, i18n.language, clock)}
      </AppText>
    );
  }
  return (
    <Pressable
      testID={`chatx-failed-${eventId}`}
      role="button"
      hitSlop={{ top: 14, bottom: 14 }}
      onPress={() => resend(message)}
    >
      <AppText preset="caption" style={styles.failed}>
        {`${t('chatx.sendFailed')} · ${t('chatx.tapToResend')}`}
      </AppText>
    </Pressable>
  );
}

/**
 * Looks for whom the avatar stands in a fixed order: the member who sent the message, then the
 * room's merchant, then its peer. Name and picture follow that order separately, so a member
 * without a picture gets the next one there is. If nobody is found, a press does nothing and
 * `openedAs` is the label.
 */
function OthersAvatar({ message: { eventId, sender } }: Props) {
  const room = useRoom();
  const { merchant, peer, openedAs } = room;
  const member = memberOf(room, sender);
  const open = () => {
    if (member?.kind === 'MERCHANT') openRoute('/merchant-detail', { id: member.id });
    else if (member) openRoute('/ledger-profile', { userId: member.id, source: 'GROUP' });
    else if (merchant) openRoute('/merchant-detail', { id: merchant.id });
    else if (peer) openRoute('/ledger-profile', { userId: peer.userId });
  };
  return (
    <RowAvatar
      testID={`chatx-avatar-other-${eventId}`}
      label={memberName(room, member) || merchant?.name || peer?.name || openedAs}
      imageUrl={member?.avatarUrl || merchant?.logoUrl || peer?.avatarUrl}
      onPress={open}
    />
  );
}

/**
 * Takes an id instead of a message because a picture that is still on its way has no message yet.
 * While `me` is missing, the label is empty and a press does nothing.
 */
export function OwnAvatar({ eventId }: { eventId: string }) {
  const { me } = useRoom();
  return (
    <RowAvatar
      testID={`chatx-avatar-me-${eventId}`}
      label={me?.nickname ?? ''}
      imageUrl={me?.avatarUrl}
      onPress={() => me && openRoute('/ledger-profile', { userId: me.id })}
    />
  );
}
