import type { ComponentType } from 'react';

type Content = Record<string, unknown>;

/**
 * The bubbles of money and cards. Other features draw them; whoever opens the room hands them over. Each
 * asks the server about what it shows: the message only claims it.
 */
export type ChatBubbles = {
  /** Money that has moved. It waits while the peer is undefined, and can't be verified without one. */
  TransferBubble: ComponentType<{
    roomId: string;
    operationId: string;
    expectedAmountCents: string;
    gift: boolean;
    peerUserId: string | null | undefined;
    peerName: string;
    isOutgoing: boolean;
  }>;
  /** Money that waits to be claimed. */
  GiftBubble: ComponentType<{
    giftId: string;
    myUserId: string;
    peerUserId: string | null | undefined;
    peerName?: string;
    kindHint: 'GIFT' | 'TRANSFER';
    onActionError: () => void;
  }>;
  MerchantCardBubble: ComponentType<{ merchantId: string }>;
  TokenCardBubble: ComponentType<{ tokenAddress: string; subscriptionRequest: boolean }>;
  ContactCardBubble: ComponentType<{ content: Content }>;
  MerchantIdentityCardBubble: ComponentType<{ content: Content }>;
};
