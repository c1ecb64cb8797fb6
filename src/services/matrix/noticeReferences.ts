/*
 * Reads references to posts and wallet notices out of room events, and gives null for whatever
 * doesn't fit. Both parsers first pass the event through the same check of room, sender and
 * message type, then look under a key of their own and test the fields they use, because content
 * arrives as unknown values. Nothing is remembered between calls.
 */
import { isUuid } from '@tavrin/shared-domain';

import type { NoticeChannel } from '@/services/api/types';

/** Somebody liked or commented on something of the user's. */
export type LedgerInteractionReference = {
  /** Of a favourite when `targetKind` says so. */
  postId: string;
  targetKind?: 'FAVORITE';
  nickname: string;
  translationKey: 'chatx.postLiked' | 'chatx.postCommented';
};

export type TrustedWalletNoticeReference = { noticeId: string };

/** An event of a room, as far as its trust depends on it. */
export type RoomEventRecord = {
  eventType: string;
  roomId: string | undefined;
  sender: string | undefined;
  content: unknown;
};

type Fields = Record<string, unknown>;

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The content of a text that the notice bot wrote in the notice room; from anybody else, nothing. */
function botTextOf(event: RoomEventRecord, { systemRoomId, botUserId }: NoticeChannel) {
  const { eventType, roomId, sender, content } = event;
  // A channel that lacks either name matches no event; equality alone would let an event with
  // equally blank names through.
  const isFromBot =
    Boolean(systemRoomId && botUserId) && roomId === systemRoomId && sender === botUserId;
  const isText =
    eventType === 'm.room.message' && isFields(content) && content.msgtype === 'm.text';
  return isFromBot && isText ? content : undefined;
}

const interactionTexts = new Map([
  ['LEDGER_POST_LIKED', 'chatx.postLiked'],
  ['LEDGER_POST_COMMENTED', 'chatx.postCommented'],
] as const);

export function parseLedgerInteractionReference(
  event: RoomEventRecord,
  channel: NoticeChannel,
): LedgerInteractionReference | null {
  const notice = botTextOf(event, channel)?.['com.pexor.system'];
  if (!isFields(notice) || !isFields(notice.params)) return null;
  // The cast only satisfies the map's key type. Any other template, or a value that is no text,
  // finds nothing and is refused below.
  const translationKey = interactionTexts.get(notice.template as 'LEDGER_POST_LIKED');
  const { nickname, postId, favoriteId } = notice.params;
  if (!translationKey || typeof nickname !== 'string' || nickname.length > 200) return null;
  // Exactly one id may be there. A `postId` of null beside a good `favoriteId` isn't undefined, so
  // it fails here and again below, and the result is null.
  if (isUuid(favoriteId) && postId === undefined) {
    return { postId: favoriteId, targetKind: 'FAVORITE', nickname, translationKey };
  }
  return isUuid(postId) && favoriteId === undefined ? { postId, nickname, translationKey } : null;
}

export function parseTrustedWalletNoticeReference(
  event: RoomEventRecord,
  channel: NoticeChannel,
): TrustedWalletNoticeReference | null {
  const content = botTextOf(event, channel);
  const notice = content?.['com.pexor.wallet_notice'];
  // The body must be a text although the result doesn't carry it.
  if (typeof content?.body !== 'string' || !isFields(notice)) return null;
  const { version, noticeId, kind } = notice;
  const isKnown = version === 1 && (kind === 'ACTIVITY' || kind === 'TOKEN_EXPIRED');
  return isKnown && isUuid(noticeId) ? { noticeId } : null;
}
