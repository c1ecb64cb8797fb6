import type { MatrixClient, Room } from 'matrix-js-sdk';

import type { ReadFile } from '@/platform/readFile/types';
import { accepted } from '@/services/api/accepted';
import type { Caller } from '@/services/api/caller';
import type { ChatSession } from '@/services/api/chat';
import type { ApiEnvelope } from '@/services/api/types';
import type { AuthStore, FinancialSession } from '@/session/types';

import { chatError } from '../chatError';
import { checkBinding, type Clients, type MatrixClientBinding } from '../client/clientBinding';
import type { LocalImages } from './localImages';
import type { Outbox } from './createOutbox';
import * as contents from './messageContents';
import type { ReplyReference } from '../replyReference';
import { sendMoneyMessage } from './sendMoneyMessage';
import { imageHttpUrl } from '../toChatMessage';

type Dependencies = {
  clients: Clients;
  outbox: Outbox;
  session: Pick<AuthStore, 'isCurrentFinancialSession'>;
  /** Notes who is signed in; the function that it gives says whether they still are. */
  holdAccount(): () => boolean;
  getChatSession(caller: Caller): Promise<ApiEnvelope<ChatSession>>;
  readFile: ReadFile;
  localImages: LocalImages;
};

export type TextOptions = {
  binding?: MatrixClientBinding;
  /** Chat-server names of the people whom the text mentions. */
  mentionUserIds?: string[];
  replyTo?: ReplyReference;
  /** It was shared and not typed: sent again after a failure, it is the failed one that is sent. */
  isShared?: boolean;
  /** Called once the message stands in the room. If it never does, nobody else keeps the text. */
  onShown?: () => void;
};

export type ImageFile = {
  uri: string;
  mimeType: string;
  fileName: string;
  width: number;
  height: number;
};

const txnIdOf = ({ operation_id: id }: contents.OperationMessage) => `direct-transfer:${id}`;

/**
 * Writes into rooms. Every function fails with the chat server's refusal; the message then stays in
 * the room as a failed one. With a binding it fails with "MATRIX_SESSION_CHANGED" and sends nothing
 * once the binding has ended.
 */
export function createSending(dependencies: Dependencies) {
  const { clients, outbox, session, holdAccount, getChatSession, readFile, localImages } =
    dependencies;

  /** The client of the binding, or else of whoever is signed in now. */
  async function clientFor(binding?: MatrixClientBinding): Promise<MatrixClient> {
    checkBinding(clients, binding);
    if (binding) return binding.client;
    const isSameAccount = holdAccount();
    const client = await clients.getMatrixClient();
    // Two accounts of one device may both be in the room: the message would come from the wrong one.
    if (!isSameAccount()) throw chatError('MATRIX_SESSION_CHANGED');
    return client;
  }

  const post = (client: MatrixClient, roomId: string, content: contents.MessageContent) =>
    outbox.post(client, { roomId, content, txnId: client.makeTxnId() });

  /** A card. Whoever shares one again after a failure means the one that failed. */
  async function share(
    roomId: string,
    content: contents.MessageContent,
    binding?: MatrixClientBinding,
  ): Promise<void> {
    const client = await clientFor(binding);
    const failed = outbox.findFailed(roomId, content);
    await (failed ? outbox.repeat(client, failed) : post(client, roomId, content));
  }

  async function sendMoney(
    roomId: string,
    content: contents.MessageContent,
    { txnId, binding }: { txnId: string; binding?: MatrixClientBinding },
  ): Promise<void> {
    const check = () => checkBinding(clients, binding);
    const client = await clientFor(binding);
    await sendMoneyMessage(outbox, client, { roomId, content, txnId, check });
  }

  return {
    async sendText(
      roomId: string,
      body: string,
      { binding, mentionUserIds = [], replyTo, isShared, onShown }: TextOptions = {},
    ): Promise<void> {
      if (isShared) return share(roomId, contents.textContent(body), binding);
      const client = await clientFor(binding);
      const room = client.getRoom(roomId);
      const mentions = [...new Set(mentionUserIds)].filter(
        (userId) => room?.getMember(userId)?.membership === 'join',
      );
      const content = contents.textContent(body, {
        mentions: mentionUserIds.length > 0 ? mentions : undefined,
        replyTo: replyTo && { ...replyTo, eventId: outbox.finalIdOf(replyTo.eventId) },
      });
      const sending = post(client, roomId, content);
      if (room) onShown?.();
      await sending;
    },

    /** Sends a failed message again, with all that it carried. `owns` says whether the room is still the caller's. */
    async resendFailedEvent(
      client: MatrixClient,
      room: Room,
      eventId: string,
      owns: () => Promise<boolean>,
    ): Promise<void> {
      const isSame = (await owns()) && clients.getMatrixClientIfReady() === client;
      if (!isSame || client.getRoom(room.roomId) !== room)
        throw chatError('MATRIX_SESSION_CHANGED');
      const message = outbox.messagesOf(room.roomId).find(({ event }) => event.getId() === eventId);
      if (message?.event.status !== 'not_sent') throw chatError('MATRIX_RETRY_UNAVAILABLE');
      await outbox.repeat(client, message);
    },

    /**
     * Tells the room of money that has moved, exactly once however often it is called. The caller has
     * had the server verify the operation for this room, peer and amount.
     */
    async sendDirectTransferBubble(
      owner: FinancialSession,
      roomId: string,
      message: contents.OperationMessage,
      { isGift, txnId, binding }: { isGift: boolean; txnId: string; binding?: MatrixClientBinding },
    ): Promise<void> {
      const check = async () => {
        checkBinding(clients, binding);
        const isOwner = await session.isCurrentFinancialSession(owner);
        if (!isOwner) throw chatError('MATRIX_SESSION_CHANGED');
        checkBinding(clients, binding);
      };
      checkBinding(clients, binding);
      if (txnId !== txnIdOf(message)) {
        throw chatError('MATRIX_TRANSACTION_MISMATCH');
      }
      await check();
      const chat = await accepted(getChatSession(owner));
      await check();
      if (!chat?.matrixUserId) throw chatError('MATRIX_OWNER_UNAVAILABLE');
      const client = await clientFor(binding);
      await check();
      if (client.getUserId() !== chat.matrixUserId) throw chatError('MATRIX_OWNER_MISMATCH');

      const content = contents.operationContent(message, isGift);
      content.body = content.body.trim(); // there may be no symbol
      await sendMoneyMessage(outbox, client, { roomId, content, txnId, check });
    },

    // These, too, stand in the room once, however often they are sent.
    sendTransferBubble: (
      roomId: string,
      message: contents.OperationMessage,
      isGift: boolean,
      binding?: MatrixClientBinding,
    ) => {
      const content = contents.operationContent(message, isGift);
      return sendMoney(roomId, content, { txnId: txnIdOf(message), binding });
    },

    sendGiftBubble: (
      roomId: string,
      message: contents.GiftMessage,
      binding?: MatrixClientBinding,
    ) => {
      const txnId = `gift:${message.gift_id}`;
      return sendMoney(roomId, contents.giftContent(message), { txnId, binding });
    },

    sendTransferClaimBubble: (
      roomId: string,
      message: contents.TransferClaimMessage,
      binding?: MatrixClientBinding,
    ) => {
      const txnId = `transfer:${message.transfer_id}`;
      return sendMoney(roomId, contents.transferClaimContent(message), { txnId, binding });
    },

    sendMerchantCard: (
      roomId: string,
      merchant: { id: string; name: string },
      binding?: MatrixClientBinding,
    ) => share(roomId, contents.merchantCardContent(merchant.id, merchant.name), binding),

    sendMerchantIdentityCard: (
      roomId: string,
      merchant: contents.MerchantIdentity,
      binding?: MatrixClientBinding,
    ) => share(roomId, contents.merchantIdentityContent(merchant), binding),

    /** With a text, the card asks the merchant in the room for the Token. */
    sendTokenCard: (
      roomId: string,
      token: { address: string; name: string },
      {
        binding,
        ...request
      }: { binding?: MatrixClientBinding; text?: string; senderWalletAddress?: string } = {},
    ) => share(roomId, contents.tokenCardContent(token, request), binding),

    sendContactCard: (
      roomId: string,
      contact: contents.ContactCard,
      binding?: MatrixClientBinding,
    ) => share(roomId, contents.contactCardContent(contact), binding),

    async sendImage(
      roomId: string,
      { uri, mimeType, fileName, width, height }: ImageFile,
      onProgress?: (loadedBytes: number, totalBytes: number) => void,
    ): Promise<void> {
      const client = await clientFor();
      const bytes = await readFile(uri);
      const { content_uri: url } = await client.uploadContent(bytes, {
        type: mimeType,
        name: fileName,
        progressHandler: ({ loaded, total }) => onProgress?.(loaded, total || bytes.length),
      });
      localImages.rememberLocalImage(imageHttpUrl(client, url), uri);
      const image = { url, mimeType, size: bytes.length, w: width, h: height };
      await post(client, roomId, contents.imageContent(fileName, image));
    },
  };
}
