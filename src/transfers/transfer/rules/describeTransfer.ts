import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import { centsOf, formatStoredCentsAmount } from '@/i18n/amounts';
import type { AddressOwner, Display } from '@/services/api/types';

import type { TransferCard } from '../../form/transferCard';
import { isWalletOf } from './chatFriend';
import { isAboveBalance, type Transfer } from './judgeTransfer';

/** Changes with everything that the payment depends on. 1.5 and 1.50 are the same. */
export function formKeyOf({ route, card, amount, recipient, origin, merchant }: Transfer): string {
  const cents = centsOf(amount);
  return JSON.stringify([
    card && [card.contractAddress, card.contextId, card.balance, card.usagePrice, card.faceValue],
    recipient.toLowerCase(),
    origin,
    cents === null ? null : String(cents),
    merchant?.id ?? null,
    route.key,
  ]);
}

/** The Token moves in pieces, which people count. */
export const isCounted = ({ card }: Transfer): boolean =>
  card !== null && WHOLE_UNIT_ONLY_TOKEN_TYPES.has(card.type);

/** Money for a friend, which can carry a note. Everything else reads as a payment. */
export const isFriendTransfer = ({ route: { chat }, merchant }: Transfer): boolean =>
  Boolean(chat?.peerUserId) && !chat?.isGift && !merchant;

export function balanceAfterTransfer(transfer: Transfer): Display {
  const text = transfer.card?.balance || '0';
  const [cents, balance] = [centsOf(transfer.amount), centsOf(text)];
  if (cents === null || balance === null) return text;
  return formatStoredCentsAmount(isAboveBalance(transfer) ? 0 : balance - cents);
}

/** Whose wallet a card pays when nobody else was named: known before the server has confirmed it. */
const issuerOf = (card: TransferCard): AddressOwner => ({
  type: 'MERCHANT',
  id: card.merchantId,
  walletAddress: card.merchantWalletAddress,
  label: card.merchantName,
  merchant: { id: card.merchantId, name: card.merchantName, logoUrl: card.merchantLogoUrl ?? '' },
});

type Recipient = Pick<Transfer, 'route' | 'card' | 'recipient' | 'origin' | 'lookup'>;

/** Undefined as long as nobody knows whose wallet it is, or when it isn't the friend's. */
export function recipientOwnerOf(transfer: Recipient): AddressOwner | undefined {
  const { route, card, recipient, origin, lookup } = transfer;
  if (lookup.phase === 'looking' && origin === 'DEFAULT_ISSUER' && card) return issuerOf(card);
  const owner = lookup.info?.owner;
  const friend = { userId: route.chat?.peerUserId, walletAddress: recipient };
  return !route.chat || isWalletOf(owner, friend) ? owner : undefined;
}
