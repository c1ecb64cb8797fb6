/*
 * Chooses the translation keys for a gift or for a transfer that has to be accepted. Both tables
 * have the same shape, so a caller picks one by the record's kind and reads it without caring
 * which it got. statusText does this for the status line and also tells two sorts of failure
 * apart. The functions give keys, not translated text.
 */
import type { TextKey } from '@/i18n';
import type { ChatGiftRecord } from '@/services/api/types';

export type GiftAct = 'claim' | 'decline' | 'revoke';

type Texts = {
  /**
   * FAILED is left out because it has two texts, notSettled and notCompleted, chosen by the
   * reason. Any other status added to the record type needs an entry in both tables before they
   * type-check.
   */
  status: Record<Exclude<ChatGiftRecord['status'], 'FAILED'>, TextKey>;
  notSettled: TextKey;
  notCompleted: TextKey;
  unverified: TextKey;
  acts: Record<GiftAct, TextKey>;
  claiming: TextKey;
  /**
   * Only declining and revoking have a question to confirm; a claim has none.
   */
  questions: Record<Exclude<GiftAct, 'claim'>, { title: TextKey; message: TextKey }>;
};

const gift: Texts = {
  status: {
    APPROVING: 'chatx.giftApproving',
    PENDING: 'chatx.giftPending',
    CLAIMED: 'chatx.giftClaimed',
    DECLINED: 'chatx.giftDeclined',
    REVOKED: 'chatx.giftRevoked',
    EXPIRED: 'chatx.giftExpired',
  },
  notSettled: 'chatx.giftFailedBalance',
  notCompleted: 'chatx.giftFailedGeneric',
  unverified: 'chatx.giftUnverified',
  acts: { claim: 'chatx.giftClaim', decline: 'chatx.giftDecline', revoke: 'chatx.giftRevoke' },
  claiming: 'chatx.giftClaiming',
  questions: {
    decline: {
      title: 'chatx.giftDeclineConfirmTitle',
      message: 'chatx.giftDeclineConfirmMessage',
    },
    revoke: { title: 'chatx.giftRevokeConfirmTitle', message: 'chatx.giftRevokeConfirmMessage' },
  },
};

const transfer: Texts = {
  status: {
    APPROVING: 'chatx.transferClaimApproving',
    PENDING: 'chatx.transferClaimPending',
    CLAIMED: 'chatx.transferClaimClaimed',
    DECLINED: 'chatx.transferClaimDeclined',
    REVOKED: 'chatx.transferClaimRevoked',
    EXPIRED: 'chatx.transferClaimExpired',
  },
  notSettled: 'chatx.transferClaimFailedBalance',
  notCompleted: 'chatx.transferClaimFailedGeneric',
  unverified: 'chatx.transferClaimUnverified',
  acts: {
    claim: 'chatx.transferClaimAccept',
    decline: 'chatx.transferClaimDecline',
    revoke: 'chatx.transferClaimRevoke',
  },
  claiming: 'chatx.transferClaimAccepting',
  questions: {
    decline: {
      title: 'chatx.transferClaimDeclineConfirmTitle',
      message: 'chatx.transferClaimDeclineConfirmMessage',
    },
    revoke: {
      title: 'chatx.transferClaimRevokeConfirmTitle',
      message: 'chatx.transferClaimRevokeConfirmMessage',
    },
  },
};

/**
 * Every kind other than TRANSFER, even an unknown one, gets the gift texts.
 */
export const textsOf = (kind: string) => (kind === 'TRANSFER' ? transfer : gift);

export function statusText({ kind, status, failureReason }: ChatGiftRecord): TextKey {
  const texts = textsOf(kind);
  // A state that this version doesn't know yet is one in which the server still does something.
  if (status !== 'FAILED') return texts.status[status] ?? texts.status.APPROVING;
  // A TRANSFER that failed with this reason gives chatx.transferClaimFailedBalance; with another
  // reason or none it gives chatx.transferClaimFailedGeneric.
  return failureReason === 'GIFT_SETTLE_REVERTED' ? texts.notSettled : texts.notCompleted;
}
