import { ContactCardBubble } from '../bubbles/cards/ContactCardBubble';
import { MerchantCardBubble } from '../bubbles/cards/MerchantCardBubble';
import { MerchantIdentityCardBubble } from '../bubbles/cards/MerchantIdentityCardBubble';
import { TokenCardBubble } from '../bubbles/cards/TokenCardBubble';
import { GiftBubble } from '../bubbles/money/GiftBubble';
import { TransferBubble } from '../bubbles/money/TransferBubble';

/** What the chat room draws for messages about money and cards. */
export const moneyBubbles = {
  TransferBubble,
  GiftBubble,
  MerchantCardBubble,
  TokenCardBubble,
  ContactCardBubble,
  MerchantIdentityCardBubble,
};
