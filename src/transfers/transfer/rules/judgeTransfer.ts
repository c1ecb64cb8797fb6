import { isWalletAddress } from '@tavrin/shared-domain';

import type { TextKey, TextOptions } from '@/i18n';
import { centsOf } from '@/i18n/amounts';

import {
  amountGranularityIssue,
  fitsWalletPrecision,
  type GranularityIssue,
} from '../../form/amountRules';
import type { RecipientMerchant } from '../../form/recipientRules';
import { isExpired, isSameCard, type TransferCard } from '../../form/transferCard';
import type { AddressLookup } from '../../form/useAddressLookup';
import type { TransferRoute } from './transferRoute';

/** The form as it is filled in. */
export type Transfer = {
  route: TransferRoute;
  /** What can be paid with, those that can't pay here included. */
  cards: readonly TransferCard[];
  card: TransferCard | null;
  amount: string;
  /** Without the blanks around it. */
  recipient: string;
  /** Who chose the recipient; nobody: the issuer of the card is paid. */
  origin: 'DEFAULT_ISSUER' | 'EXPLICIT';
  lookup: AddressLookup;
  /** Whom the address belongs to, if it is a merchant. */
  merchant: RecipientMerchant | null;
};

/** Two texts for people: what happened, and why. */
type Fault = { title: TextKey; message: TextKey; values?: TextOptions };

const issueTexts: Record<GranularityIssue, TextKey> = {
  WHOLE_UNIT: 'scan.integerAmountRequired',
  USAGE_PRICE_MULTIPLE: 'scan.usagePriceMultipleRequired',
  FACE_VALUE_MULTIPLE: 'scan.faceValueMultipleRequired',
};

export function isAboveBalance({ card, amount }: Pick<Transfer, 'card' | 'amount'>): boolean {
  const [cents, balance] = [centsOf(amount), centsOf(card?.balance || '0')];
  return card !== null && cents !== null && balance !== null && cents > balance;
}

/** It is no amount, or finer than the chain can tell. Half-typed ones are given time. */
export function isWrongAmount({ route, card, amount }: Transfer): boolean {
  if (!card || amount === '' || amount.endsWith('.')) return false;
  const cents = centsOf(amount);
  return cents === null || !(route.chat || fitsWalletPrecision(cents, card.decimals));
}

/** Why the card can't pay this amount, though it may be worth it. */
export function findAmountIssue({ card, amount }: Pick<Transfer, 'card' | 'amount'>) {
  const issue = card && amountGranularityIssue(card, amount.trim());
  if (!issue) return null;
  const unit = issue === 'FACE_VALUE_MULTIPLE' ? card.faceValue : card.usagePrice;
  return { message: issueTexts[issue], values: { unit: unit ?? '' } };
}

/** Whether the button can be pressed. */
export function isComplete(transfer: Transfer): boolean {
  const { cards, card, amount, recipient, lookup } = transfer;
  const cents = centsOf(amount);
  return (
    card !== null &&
    cards.some((one) => isSameCard(card, one)) &&
    isWalletAddress(recipient) &&
    lookup.phase === 'found' &&
    cents !== null &&
    cents > 0n &&
    centsOf(card.balance) !== null &&
    !isWrongAmount(transfer) &&
    !isAboveBalance(transfer) &&
    !findAmountIssue(transfer)
  );
}

/** The first thing that stands in the way of the payment. */
export function findFault(transfer: Transfer): Fault | null {
  const { route, cards, card, amount, recipient, lookup } = transfer;
  const unpaid = (message: TextKey, values?: TextOptions): Fault => ({
    title: 'scan.payFailed',
    message,
    values,
  });

  if (!card || !cards.some((one) => isSameCard(card, one))) return unpaid('send.noCard');
  if (isExpired(card) || card.blockReason === 'EXPIRED') {
    return { title: 'send.cardExpired', message: 'send.cardExpiredHint' };
  }
  if (card.blockReason === 'NOT_REDEEMABLE') {
    return { title: 'send.cardNotRedeemable', message: 'send.cardNotRedeemableHint' };
  }
  if (!isWalletAddress(recipient)) return unpaid('send.invalidAddress');
  const isFriends = route.recipient?.toLowerCase() === recipient.toLowerCase();
  if (route.chat && !isFriends) return unpaid('directTransfer.recipientMismatch');
  if (lookup.phase === 'failed') return unpaid('send.recipientLookupFailed');

  const cents = centsOf(amount);
  if (cents === null || cents <= 0n) return unpaid('scan.invalidAmount');
  const balance = centsOf(card.balance);
  if (balance === null || balance < cents) return unpaid('scan.insufficientBalance');
  if (isWrongAmount(transfer)) return unpaid('scan.invalidAmount');
  const issue = findAmountIssue(transfer);
  return issue && unpaid(issue.message, issue.values);
}
