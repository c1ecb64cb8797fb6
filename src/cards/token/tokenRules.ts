import { compareDisplayAmounts } from '@/tokens/compareDisplayAmounts';
import { lockedUntil } from '@/tokens/lockedUntil';
import { MAX_CARD_GRID_IMAGES, sortContentImages } from '@/tokens/tokenImages';
import type { ConsumerAssetDetail, ContentImage } from '@/services/api/types';

type Card = ConsumerAssetDetail;

/** When the Token ends, in milliseconds; null for one that never does. */
export const expiresAtOf = ({ expiryTime = 0 }: Pick<Card, 'expiryTime'>): number | null =>
  expiryTime > 0 ? expiryTime * 1000 : null;

export function cardHasExpired(
  card: Pick<Card, 'isExpired' | 'expiryTime'>,
  now = Date.now(),
): boolean {
  const expiresAt = expiresAtOf(card);
  return card.isExpired || (expiresAt !== null && expiresAt <= now);
}

export const hasBalance = ({ balance }: Pick<Card, 'balance'>) =>
  compareDisplayAmounts(balance, '0') > 0;

/** What can be done with the Token now. On a page for one session only, it can't be spent. */
export function allowedOn(
  card: Card,
  { isForOneSession, now }: { isForOneSession: boolean; now: number },
) {
  const isUsable =
    hasBalance(card) && !cardHasExpired(card, now) && lockedUntil(card, now) === null;
  const isSpendable = isUsable && !isForOneSession;
  return {
    remove: isUsable && card.source.type === 'PERSONAL',
    pay: isSpendable && card.allowedActions?.canRedeem === true,
    send: isSpendable && card.allowedActions?.canTransfer === true && card.transferable !== false,
  };
}

/** The yearly bonus in percent, for a Token that earns one. */
export function bonusRate({ tokenType, interestEnabled, annualRateBps = 0 }: Card) {
  const earns = tokenType === 'STORED_VALUE' && interestEnabled && annualRateBps > 0;
  return earns ? annualRateBps / 100 : undefined;
}

export const descriptionOf = ({ showDescription, description }: Card): string =>
  showDescription === false ? '' : description;

/** The pictures at the top of the page: those of the content, else the Token's own. */
export function picturesOf({ contractAddress, imageUrl, contentImages }: Card): ContentImage[] {
  const pictures = sortContentImages(contentImages).slice(0, MAX_CARD_GRID_IMAGES);
  if (pictures.length > 0 || !imageUrl) return pictures;
  return [{ id: contractAddress, url: imageUrl, sortOrder: 0 }];
}

/** "2026/01/09", in the phone's own time. */
export function dayOf(time: number): string {
  const date = new Date(time);
  const [month, day] = [date.getMonth() + 1, date.getDate()];
  return [date.getFullYear(), ...[month, day].map((part) => String(part).padStart(2, '0'))].join(
    '/',
  );
}
