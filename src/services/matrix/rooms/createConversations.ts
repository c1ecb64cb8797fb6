import type { MatrixClient, MatrixEvent, Room } from 'matrix-js-sdk';

import type { Translate } from '@/i18n';
import { reuseEqualItems } from '@/loading/reuseEqual';
import type { NoticeChannel } from '@/services/api/types';
import type { BlockList } from '@/services/friends/createBlockList';

import type { ClientKeeper } from '../client/createClientKeeper';
import type { Outbox } from '../sending/createOutbox';
import { isSummaryOf } from '../conversationPreview';
import { createHistoryFill } from './createHistoryFill';
import { parseLedgerInteractionReference } from '../noticeReferences';
import { contentOf, groupIdOf, isMessage, nameOf, peerOf } from '../roomEvents';
import { type ChatMessage, eventRecordOf, kindOf } from '../toChatMessage';
import { isRoomMuted, unreadCount } from './unreadCount';

/** A row of the conversation list. */
export type ConversationSummary = {
  roomId: string;
  /** Only in the room of a group. */
  groupId?: string;
  title: string;
  /** Empty as yet: screens know the pictures. */
  avatarUrl?: string;
  /** For `formatConversationPreview`. */
  lastMessage: string;
  /** Only a picture, or a message of the app's own kinds, is more than the words it carries. */
  lastKind: ChatMessage['kind'];
  /** The message of the preview is one of the user's own that couldn't be sent. */
  hasFailed?: boolean;
  /** Of the newest message, even where the preview shows an older one. */
  lastTimestamp: number;
  unreadCount: number;
  /** The room where the notice bot tells what happened to the wallet. */
  isSystem: boolean;
  /** Any room with nobody but the notice bot. */
  isNoticeMirror: boolean;
};

type Preview = Pick<
  ConversationSummary,
  'lastMessage' | 'lastKind' | 'hasFailed' | 'lastTimestamp'
>;

/** A message of the app's own kinds that is written like another kind is no more than its words. */
function previewKindOf(event: MatrixEvent): ChatMessage['kind'] {
  const { msgtype, body } = contentOf(event);
  const kind = kindOf(msgtype);
  return kind === 'custom' && !isSummaryOf(msgtype, body) ? 'unknown' : kind;
}

const nameIn = (room: Room, userId: string) => room.getMember(userId)?.rawDisplayName || userId;

export function createConversations(
  clients: Pick<ClientKeeper, 'getMatrixClient' | 'getMatrixClientIfReady'>,
  blocks: BlockList,
  outbox: Pick<Outbox, 'eventsOf'>,
  t: Translate,
) {
  const { fillHistory, forgetVisits } = createHistoryFill(clients, blocks);
  const previews = new Map<string, Preview>();
  /** The last list, by the notice room that its caller knew: whoever asks gets their own again. */
  const lists = new Map<string | undefined, readonly ConversationSummary[]>();

  function summarizeMessage(event: MatrixEvent, channel?: NoticeChannel): string {
    const interaction = channel && parseLedgerInteractionReference(eventRecordOf(event), channel);
    if (interaction) return t(interaction.translationKey, { nickname: interaction.nickname });
    const { msgtype, body } = contentOf(event);
    if (msgtype === 'm.image') return 'chatx.imageMessage';
    return typeof body === 'string' ? body : '';
  }

  /** Preview and time; while no message is loaded, those that the room showed last. */
  function previewOf(
    room: Room,
    myUserId: string,
    { blockedAt, channel }: { blockedAt?: number; channel?: NoticeChannel },
  ): Preview {
    const events = outbox.eventsOf(room);
    const newest = events.findLast(isMessage);
    if (!newest) {
      const lastTimestamp = Math.max(0, events.at(-1)?.getTs() ?? 0);
      return previews.get(room.roomId) ?? { lastMessage: '', lastKind: 'text', lastTimestamp };
    }
    const isGroup = groupIdOf(room) !== undefined;
    const isShown = (event: MatrixEvent) => {
      const sender = event.getSender() ?? '';
      if (isGroup) return !blocks.wasBlocked(sender, event.getTs());
      return blockedAt === undefined || sender === myUserId || event.getTs() <= blockedAt;
    };
    const shown = events.findLast((event) => isMessage(event) && isShown(event));
    const text = shown ? summarizeMessage(shown, channel) : '';
    const speaker = shown && isGroup ? `${nameIn(room, shown.getSender() ?? '')}: ` : '';
    const preview = {
      lastMessage: speaker + text,
      lastKind: shown ? previewKindOf(shown) : 'unknown',
      hasFailed: shown?.status === 'not_sent',
      lastTimestamp: newest.getTs(),
    };
    previews.set(room.roomId, preview);
    return preview;
  }

  function toConversationSummary(
    room: Room,
    myUserId: string,
    blockedAt?: number,
    channel?: NoticeChannel,
  ): ConversationSummary {
    const { roomId } = room;
    const groupId = groupIdOf(room);
    const peer = peerOf(room, myUserId);
    const { systemRoomId, botUserId } = channel ?? {};
    const isWithBot = Boolean(botUserId) && peer?.userId === botUserId;
    const isSilent =
      blockedAt !== undefined || isRoomMuted(clients.getMatrixClientIfReady()?.pushRules, roomId);
    return {
      roomId,
      ...(groupId !== undefined && { groupId }),
      title: nameOf(room, myUserId),
      ...previewOf(room, myUserId, { blockedAt, channel }),
      unreadCount: isSilent ? 0 : unreadCount(room, myUserId, blocks),
      isSystem: isWithBot && roomId === systemRoomId,
      isNoticeMirror: isWithBot && groupId === undefined,
    };
  }

  function summarize(client: MatrixClient, room: Room, channel?: NoticeChannel) {
    const blockedAt = blocks.blockedAtForRoom(room.roomId);
    try {
      return [toConversationSummary(room, client.getUserId() ?? '', blockedAt, channel)];
    } catch (error) {
      console.error('[matrix] a room was left out of the conversations:', error);
      return [];
    }
  }

  return {
    toConversationSummary,

    /**
     * All rooms that the user is in, newest first. Rooms without any event are left out. A conversation
     * that hasn't changed keeps its record, so that only the others are drawn again.
     */
    async listConversations(channel?: NoticeChannel): Promise<readonly ConversationSummary[]> {
      const client = await clients.getMatrixClient();
      await blocks.blockedRoomsReady();
      if (clients.getMatrixClientIfReady() !== client) return [];
      const conversations = client
        .getRooms()
        .filter((room) => room.getMyMembership() === 'join')
        .flatMap((room) => summarize(client, room, channel))
        .filter(({ lastTimestamp }) => lastTimestamp > 0)
        .sort((a, b) => b.lastTimestamp - a.lastTimestamp);
      const earlier = lists.get(channel?.systemRoomId) ?? [];
      const listed = reuseEqualItems(earlier, conversations, ({ roomId }) => roomId);
      lists.set(channel?.systemRoomId, listed);
      fillHistory(client);
      return listed;
    },

    /** Another account, or another server, has other rooms. */
    forgetConversations() {
      previews.clear();
      lists.clear();
      forgetVisits();
    },
  };
}
