import { readString } from './readString';

/** A message of one of the app's own kinds. */
export type CustomMessage = { msgtype: string; content: Record<string, unknown> };

export type MoneyMessage =
  /** It names two things at once, so nobody can say what it stands for. Never send it again. */
  | { kind: 'ambiguous' }
  /** Waits until somebody claims it; the server knows everything else about it. */
  | { kind: 'claim'; claimId: string; isGift: boolean }
  /** Only a claim of its sender until the server has verified the operation. Missing values are "". */
  | {
      kind: 'operation';
      operationId: string;
      amountCents: string;
      tokenSymbol: string;
      isGift: boolean;
    };

/** Null for a message that isn't about money. */
export function readMoneyMessage({ msgtype, content }: CustomMessage): MoneyMessage | null {
  const isGift = msgtype === 'com.pexor.card_gift';
  if (!isGift && msgtype !== 'com.pexor.transfer') return null;
  const [own, foreign] = isGift ? ['gift_id', 'transfer_id'] : ['transfer_id', 'gift_id'];
  // The keys themselves count: an empty value beside another one is no less ambiguous.
  if (foreign in content || ('operation_id' in content && own in content)) {
    return { kind: 'ambiguous' };
  }
  const claimId = readString(content, own);
  if (claimId) return { kind: 'claim', claimId, isGift };
  return {
    kind: 'operation',
    operationId: readString(content, 'operation_id'),
    amountCents: readString(content, 'amount_cents'),
    tokenSymbol: readString(content, 'token_symbol'),
    isGift,
  };
}

/** Whether a Token card asks its merchant for the Token. Older apps say so only in the text. */
export const isSubscriptionRequest = (content: Record<string, unknown>): boolean =>
  content.purpose === 'SUBSCRIPTION_REQUEST' ||
  /^(申购|subscribe|souscrire)\s*[:：]/i.test(readString(content, 'body'));
