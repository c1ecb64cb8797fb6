/*
 * Picks the bubble for a message with custom content. Money is looked for first, whatever
 * `msgtype` says; then the type chooses among the cards. An unknown type, or a card whose bubble
 * the room wasn't given, falls through to null.
 */
import type { ReactElement } from 'react';

import { type ChatMessage, isSubscriptionRequest, readMoneyMessage } from '@/services/matrix';
import { readString } from '@/services/matrix/readString';

import type { ChatRoom } from '../RoomContext';
import { MoneyBubble } from './MoneyBubble';

/** The bubble of a message about money or a card; null when it has none of its own. */
export function businessBubble(
  message: ChatMessage,
  room: ChatRoom,
  onLongPress?: () => void,
): ReactElement | null {
  const { custom } = message;
  if (!custom) return null;
  const { msgtype, content } = custom;
  const { MerchantCardBubble, TokenCardBubble, ContactCardBubble, MerchantIdentityCardBubble } =
    room.bubbles;
  // Doesn't ask whether the room has money bubbles: `MoneyBubble` shows its warning line where one
  // is missing.
  const money = readMoneyMessage(custom);
  if (money) return <MoneyBubble message={message} money={money} onLongPress={onLongPress} />;
  if (msgtype === 'com.pexor.merchant_card' && MerchantCardBubble) {
    return (
      <MerchantCardBubble
        merchantId={readString(content, 'merchant_id')}
        onLongPress={onLongPress}
      />
    );
  }
  if (msgtype === 'com.pexor.token_card' && TokenCardBubble) {
    return (
      <TokenCardBubble
        tokenAddress={readString(content, 'token_address')}
        subscriptionRequest={isSubscriptionRequest(content)}
        onLongPress={onLongPress}
      />
    );
  }
  // The contact and identity cards get the raw `content` and must read its fields themselves,
  // unlike the two above.
  if (msgtype === 'com.pexor.contact_card' && ContactCardBubble) {
    return <ContactCardBubble content={content} onLongPress={onLongPress} />;
  }
  if (msgtype === 'com.pexor.merchant_identity_card' && MerchantIdentityCardBubble) {
    return <MerchantIdentityCardBubble content={content} onLongPress={onLongPress} />;
  }
  return null;
}
