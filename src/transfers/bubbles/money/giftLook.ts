import type { ChatGiftRecord } from '@/services/api/types';

import type { GiftAct } from './giftTexts';

/** What both looks of a gift draw. */
export type GiftLookProps = {
  giftId: string;
  gift: ChatGiftRecord;
  peerName: string;
  isRecipient: boolean;
  canClaim: boolean;
  canRevoke: boolean;
  /** Something is being done with it: nothing else can be meanwhile. */
  isBusy: boolean;
  isBeingClaimed: boolean;
  onPress: (act: GiftAct) => void;
  onLongPress?: () => void;
};
