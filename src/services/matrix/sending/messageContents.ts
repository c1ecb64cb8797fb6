// What the app writes into rooms. Other clients read it: names, order of the keys and the bracketed
// Chinese words are the same in every language.
import { centsToDisplay } from '@/i18n/amounts';

import { replyKeys, type ReplyReference } from '../replyReference';

export type MessageContent = { msgtype: string; body: string; [key: string]: unknown };

type Money = { amount_cents: string; token_symbol: string };
export type OperationMessage = Money & { operation_id: string };
export type GiftMessage = Money & { gift_id: string; merchant_name?: string; card_name?: string };
export type TransferClaimMessage = Money & {
  transfer_id: string;
  note?: string;
  merchant_name?: string;
};
export type MerchantIdentity = {
  merchantId: string;
  name: string;
  address?: string | null;
  logoUrl?: string | null;
};
export type ContactCard = { userId: string; nickname: string; avatarUrl?: string | null };
type SentImage = { url: string; mimeType: string; size: number; w: number; h: number };

/** Of the given fields, those that hold something. */
const filled = (fields: Record<string, string | null | undefined>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value));

/** `mentions` are chat-server names, and stand there even when nobody is left of them. */
export const textContent = (
  body: string,
  { mentions, replyTo }: { mentions?: string[]; replyTo?: ReplyReference } = {},
): MessageContent => ({
  msgtype: 'm.text',
  body,
  ...(mentions && { 'm.mentions': { user_ids: mentions } }),
  ...(replyTo && replyKeys(replyTo)),
});

export const imageContent = (
  fileName: string,
  { url, mimeType, size, w, h }: SentImage,
): MessageContent => ({
  msgtype: 'm.image',
  body: fileName,
  url,
  info: { mimetype: mimeType, size, w, h },
});

const transfer = { msgtype: 'com.pexor.transfer', prefix: '[转账]' };
const gift = { msgtype: 'com.pexor.card_gift', prefix: '[赠卡]' };

const moneyBody = (prefix: string, { amount_cents, token_symbol }: Money) =>
  `${prefix} ${centsToDisplay(amount_cents)} ${token_symbol}`;

/** Money that has moved by an operation, which every reader has the server verify. */
export function operationContent(message: OperationMessage, isGift: boolean): MessageContent {
  const { msgtype, prefix } = isGift ? gift : transfer;
  const { operation_id, token_symbol, amount_cents } = message;
  return { msgtype, body: moneyBody(prefix, message), operation_id, token_symbol, amount_cents };
}

/** A gift that waits until it is claimed. */
export const giftContent = (message: GiftMessage): MessageContent => ({
  msgtype: gift.msgtype,
  body: moneyBody(gift.prefix, message),
  gift_id: message.gift_id,
  token_symbol: message.token_symbol,
  amount_cents: message.amount_cents,
  ...filled({ merchant_name: message.merchant_name, card_name: message.card_name }),
});

/** A transfer that waits until it is claimed. */
export const transferClaimContent = (message: TransferClaimMessage): MessageContent => ({
  msgtype: transfer.msgtype,
  body: moneyBody(transfer.prefix, message),
  transfer_id: message.transfer_id,
  token_symbol: message.token_symbol,
  amount_cents: message.amount_cents,
  ...filled({ note: message.note, merchant_name: message.merchant_name }),
});

export const merchantCardContent = (merchantId: string, name: string): MessageContent => ({
  msgtype: 'com.pexor.merchant_card',
  body: `[商户] ${name}`,
  merchant_id: merchantId,
});

export const merchantIdentityContent = (merchant: MerchantIdentity): MessageContent => ({
  msgtype: 'com.pexor.merchant_identity_card',
  body: `[商户名片] ${merchant.name}`,
  merchant_id: merchant.merchantId,
  merchant_name: merchant.name,
  ...filled({ merchant_address: merchant.address, merchant_logo_url: merchant.logoUrl }),
});

/** With a text of its own, the card asks the merchant for the Token. */
export const tokenCardContent = (
  token: { address: string; name: string },
  request: { text?: string; senderWalletAddress?: string } = {},
): MessageContent => ({
  msgtype: 'com.pexor.token_card',
  body: request.text ?? `[卡券] ${token.name}`,
  ...(request.text && {
    purpose: 'SUBSCRIPTION_REQUEST',
    ...filled({ sender_wallet_address: request.senderWalletAddress }),
  }),
  token_name: token.name,
  token_address: token.address,
});

export const contactCardContent = (contact: ContactCard): MessageContent => ({
  msgtype: 'com.pexor.contact_card',
  body: `[名片] ${contact.nickname}`,
  user_id: contact.userId,
  nickname: contact.nickname,
  avatar_url: contact.avatarUrl,
});
