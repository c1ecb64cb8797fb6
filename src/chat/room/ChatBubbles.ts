import type { ComponentType } from 'react';

type Content = Record<string, unknown>;

/** A bubble that can be pressed passes `onLongPress` on to whatever is pressed: it opens the menu. */
type Bubble<Props> = ComponentType<Props & { onLongPress?: () => void }>;

/**
 * The bubbles of money and cards. Other features draw them; whoever opens the room hands them over. Each
 * asks the server about what it shows: the message only claims it.
 */
export type ChatBubbles = {
  /** Money that has moved. It waits while the peer is undefined, and can't be verified without one. */
  TransferBubble: Bubble<{
    roomId: string;
    operationId: string;
    expectedAmountCents: string;
    gift: boolean;
    peerUserId: string | null | undefined;
    peerName: string;
    isOutgoing: boolean;
  }>;
  /** Money that waits to be claimed. */
  GiftBubble: Bubble<{
    giftId: string;
    myUserId: string;
    peerUserId: string | null | undefined;
    peerName?: string;
    isOutgoing: boolean;
    kindHint: 'GIFT' | 'TRANSFER';
    onActionError: () => void;
  }>;
  MerchantCardBubble: Bubble<{ merchantId: string }>;
  TokenCardBubble: Bubble<{ tokenAddress: string; subscriptionRequest: boolean }>;
  ContactCardBubble: Bubble<{ content: Content }>;
  MerchantIdentityCardBubble: Bubble<{ content: Content }>;
};
