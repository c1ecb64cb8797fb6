import type { MatrixClient, MatrixEvent } from 'matrix-js-sdk';

import type { NoticeChannel } from '@/services/api/types';

import {
  type LedgerInteractionReference,
  parseLedgerInteractionReference,
  parseTrustedWalletNoticeReference,
  type RoomEventRecord,
  type TrustedWalletNoticeReference,
} from './noticeReferences';
import type { CustomMessage } from './readCustomMessage';
import { parseReplyReference, type ReplyReference } from './replyReference';
import { contentOf } from './roomEvents';

export type ChatMessage = {
  eventId: string;
  /** For lists: stays the same when a message of this device arrives and gets its final `eventId`. */
  key: string;
  roomId: string;
  /** By their name on the chat server. */
  sender: string;
  isMe: boolean;
  timestamp: number;
  kind: 'text' | 'image' | 'custom' | 'unknown';
  body: string;
  status: 'sent' | 'sending' | 'failed';
  replyTo?: ReplyReference;
  /** Only in the notice room, written by its bot. */
  ledgerInteractionRef?: LedgerInteractionReference;
  /** Only in the notice room, written by its bot. */
  walletNoticeRef?: TrustedWalletNoticeReference;
  /** The small picture. Takes the access token of the client to load; "" when it can't be had. */
  imageUrl?: string;
  /** The picture as it was sent. */
  wholeImageUrl?: string;
  imageInfo?: { w: number; h: number };
  custom?: CustomMessage;
};

/** Where a picture of the chat lies, scaled down to fit; "" for anything but a chat server's file. */
export const imageHttpUrl = (
  client: MatrixClient,
  contentUri: string,
  width = 640,
  height = 480,
): string => client.mxcUrlToHttp(contentUri, width, height, 'scale', false, true, true) ?? '';

const wholeImageHttpUrl = (client: MatrixClient, contentUri: string): string =>
  client.mxcUrlToHttp(contentUri, undefined, undefined, undefined, false, true, true) ?? '';

export const eventRecordOf = (event: MatrixEvent): RoomEventRecord => ({
  eventType: event.getType(),
  roomId: event.getRoomId(),
  sender: event.getSender(),
  content: contentOf(event),
});

export function kindOf(msgtype: unknown): ChatMessage['kind'] {
  if (msgtype === 'm.text') return 'text';
  if (msgtype === 'm.image') return 'image';
  return typeof msgtype === 'string' && msgtype.startsWith('com.pexor.') ? 'custom' : 'unknown';
}

/** Only messages of this device have one, until they come back from the server. */
function statusOf({ status }: MatrixEvent): ChatMessage['status'] {
  if (status === null || status === 'sent') return 'sent';
  return status === 'not_sent' ? 'failed' : 'sending';
}

function referencesOf(event: MatrixEvent, channel?: NoticeChannel): Partial<ChatMessage> {
  const record = channel && eventRecordOf(event);
  return {
    replyTo: parseReplyReference(contentOf(event)) ?? undefined,
    ledgerInteractionRef: (record && parseLedgerInteractionReference(record, channel)) ?? undefined,
    walletNoticeRef: (record && parseTrustedWalletNoticeReference(record, channel)) ?? undefined,
  };
}

function pictureOf(client: MatrixClient, { url, info }: Record<string, any>): Partial<ChatMessage> {
  return {
    ...(typeof url === 'string' && {
      imageUrl: imageHttpUrl(client, url),
      wholeImageUrl: wholeImageHttpUrl(client, url),
    }),
    imageInfo: info && typeof info === 'object' ? { w: info.w, h: info.h } : undefined,
  };
}

/** What a message shows. A notice channel is given only for the user's own notice room. */
export function toChatMessage(
  event: MatrixEvent,
  {
    myUserId,
    client,
    channel,
  }: { myUserId: string; client: MatrixClient; channel?: NoticeChannel },
): ChatMessage {
  const content = contentOf(event);
  const kind = kindOf(content.msgtype);
  const sender = event.getSender() ?? '';
  const eventId = event.getId() ?? '';
  return {
    eventId,
    key: event.getTxnId() ?? event.getUnsigned().transaction_id ?? eventId,
    roomId: event.getRoomId() ?? '',
    sender,
    isMe: sender === myUserId,
    timestamp: event.getTs(),
    kind,
    body: typeof content.body === 'string' ? content.body : '',
    status: statusOf(event),
    ...(kind === 'text' && referencesOf(event, channel)),
    ...(kind === 'image' && pictureOf(client, content)),
    ...(kind === 'custom' && { custom: { msgtype: content.msgtype!, content } }),
  };
}
