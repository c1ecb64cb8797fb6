/*
 * Turns the filled-in form into the draft of an order payment, or into the first fault that it
 * finds. The checks run in a fixed order, from the payee over the amount to the card and how the
 * two fit, and later ones rely on earlier ones having passed. It only computes a result and sends
 * nothing.
 */
import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import type { TextKey } from '@/i18n';
import type { Address, Display } from '@/services/api/types';

import type { TransferCard } from '../form/transferCard';
import type { WalletTransferDraft } from '../public/walletTransferIntents';
import {
  type AmountIssue,
  exceedsBalance,
  findGranularityIssue,
  hasBrokenUnit,
  isTooFine,
  positiveCents,
} from './amountChecks';
import type { PaidMerchant } from './resolveMerchantFromOwner';

/** What a merchant's code asks for. Empty texts leave the choice to the payer. */
export type MerchantCode = { walletAddress: Address; tokenAddress: Address; amount: Display };

/** The form as it is filled in. */
export type MerchantPayment = {
  code: MerchantCode;
  sourceAddress: Address;
  /** Without the blanks around it. */
  recipient: string;
  /** Whom the recipient's address belongs to, as soon as that is known. */
  merchant: PaidMerchant | null;
  card: TransferCard | null;
  amount: string;
};

type Fault = AmountIssue & { title: TextKey };

/** The payment that the form stands for, or the first thing that keeps it from being made. */
export function checkPayment({
  code,
  sourceAddress,
  recipient,
  merchant,
  card,
  amount,
}: MerchantPayment): { draft: WalletTransferDraft } | { fault: Fault } {
  const unpaid = (message: TextKey) => ({ fault: { title: 'scan.payFailed', message } as const });
  if (recipient === '') return unpaid('scan.invalidQRFormat');
  if (!merchant) return unpaid('scan.scanMerchantQR');
  // Null for an empty, zero or too large amount; '3' gives 300n.
  const amountCents = positiveCents(amount.trim());
  if (amountCents === null) return unpaid('scan.invalidAmount');
  if (!card) return unpaid('scan.selectCardRequired');
  if (hasBrokenUnit(card)) return unpaid('scan.invalidAmount');
  // Blocked cards are refused before the balance is compared, so the payer learns the reason that
  // a smaller amount would not remove.
  if (card.blockReason === 'EXPIRED') {
    return { fault: { title: 'send.cardExpired', message: 'send.cardExpiredHint' } };
  }
  if (card.blockReason === 'NOT_REDEEMABLE') {
    return { fault: { title: 'send.cardNotRedeemable', message: 'send.cardNotRedeemableHint' } };
  }
  if (exceedsBalance(card, amount)) return unpaid('scan.insufficientBalance');
  // Compared in lower case, as the same address can be written with different capitals.
  const tokenAddress = card.contractAddress.toLowerCase();
  if (code.tokenAddress && code.tokenAddress.toLowerCase() !== tokenAddress) {
    return unpaid('scan.tokenMismatch');
  }
  // Comes before the precision check, so that half a coupon gets the message about whole units and
  // not the general one.
  const issue = findGranularityIssue(card, amount);
  if (issue) return { fault: { title: 'scan.payFailed', ...issue } };
  if (isTooFine(card, amount)) return unpaid('scan.invalidAmount');

  // Either part of the code locks both: a code that names only the amount '3.00' also fixes the
  // card that was selected, with locks of its tokenAddress and '300'.
  const isFixed = Boolean(code.tokenAddress || code.amount);
  const payment = { tokenAddress, amountCents: String(amountCents) };
  return {
    draft: {
      kind: 'ORDER_PAYMENT',
      recipientOrigin: 'EXPLICIT',
      merchantId: merchant.merchantId,
      sourceAddress,
      targetAddress: recipient.toLowerCase(),
      ...payment,
      unitCents: unitCentsOf(card)?.toString(),
      locks: isFixed ? payment : undefined,
    },
  };
}

/**
 * The first price wins: 2.50 per use gives 250n, and a whole-unit card without a price counts in
 * steps of 100n. A price of zero can't slip through to the next choice, because hasBrokenUnit has
 * refused it before.
 */
const unitCentsOf = ({ usagePrice, faceValue, type }: TransferCard) =>
  positiveCents(usagePrice) ??
  positiveCents(faceValue) ??
  (WHOLE_UNIT_ONLY_TOKEN_TYPES.has(type) ? 100n : null);
