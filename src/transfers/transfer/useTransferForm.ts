import { useState } from 'react';

import { formatStoredCentsAmount, normalizeDisplayAmountToFixedDecimals } from '@/i18n/amounts';

import { NOTE_MAX_LENGTH, storedCents, WHOLE_UNIT_ONLY_TOKEN_TYPES } from '../form/amountRules';
import type { TransferCard } from '../form/transferCard';
import { useTransferAmount } from '../form/useTransferAmount';
import { useTransferCards } from '../form/useTransferCards';
import { chooseCard, isTokenMissing } from './cards/chooseCard';
import { useTransferWallet } from './cards/useTransferWallet';
import { useAddressLookup } from '../form/useAddressLookup';
import { isWalletOf } from './rules/chatFriend';
import { exceedsBalance, type Transfer } from './rules/judgeTransfer';
import type { TransferRoute } from './rules/transferRoute';
import type { KeptForm } from './useKeptForm';

/** The form as it is filled in, and what changes it. */
export function useTransferForm(route: TransferRoute, kept: KeptForm) {
  const wallet = useTransferWallet();
  const [chosen, setChosen] = useState<TransferCard | null>(null);
  const [cardSearch, setCardSearch] = useState('');

  const { origin } = kept;
  const issuersWallet = chosen?.merchantWalletAddress ?? '';
  const recipient = (origin === 'DEFAULT_ISSUER' ? issuersWallet : kept.recipient).trim();
  const { lookup, lookAgain } = useAddressLookup(recipient);

  const { cards, groupedPayableCards, recipientMerchant } = useTransferCards({
    assets: wallet.assets,
    recipientInfo: lookup.info,
    fromChatRoomId: route.chat?.roomId,
    recipientOrigin: origin,
    recipient: kept.recipient,
    cardSearch,
  });
  const card = chooseCard(cards, chosen, route);
  if (card !== chosen) setChosen(card);

  const { amount, setAmount, ...quantity } = useTransferAmount(
    {
      selectedCard: card,
      hasErc681Request: route.request !== undefined,
      isValidErc681Request: route.request?.isValid === true,
      initialContractAddress: route.contractAddress,
      requestedAmountBaseUnits: route.request?.amountBaseUnits,
      isGift: route.chat?.isGift === true,
    },
    kept.amount,
  );

  const transfer: Transfer = {
    ...{ route, cards, card, amount, recipient, origin, lookup },
    merchant: recipientMerchant,
  };
  const cents = storedCents(amount);
  const balance = storedCents(card?.balance || '0');
  const rest = exceedsBalance(transfer) ? BigInt(0) : (balance ?? BigInt(0)) - (cents ?? BigInt(0));
  /** A recipient who was chosen once more gets another look, for example after a failed one. */
  const checkAgain = (next: string) => {
    if (next === recipient) void lookAgain();
  };
  const { chat } = route;
  const friend = { userId: chat?.peerUserId, walletAddress: recipient };

  return {
    ...transfer,
    wallet,
    /** Changes with everything that a payment depends on; 1.5 and 1.50 are the same. */
    key: JSON.stringify([
      card && [card.contractAddress, card.contextId, card.balance, card.usagePrice, card.faceValue],
      recipient.toLowerCase(),
      origin,
      cents === null ? null : String(cents),
      recipientMerchant?.id ?? null,
      route.key,
    ]),

    isTokenMissing: wallet.phase === 'ready' && isTokenMissing(cards, card, route),
    /** The Token moves in pieces, not in amounts. */
    isCounted: card !== null && WHOLE_UNIT_ONLY_TOKEN_TYPES.has(card.type),
    /** Money for a friend, which can carry a note; everything else reads as a payment. */
    isFriendTransfer: Boolean(chat?.peerUserId) && !chat?.isGift && !recipientMerchant,
    isPersonalSource: !card || card.contextId === 'personal',
    balanceAfter:
      cents === null || balance === null
        ? card?.balance || '0'
        : formatStoredCentsAmount(String(rest)),
    /** Null as long as it isn't certain whose wallet it is, or that it is the friend's. */
    recipientOwner:
      lookup.phase === 'found' && (!chat || isWalletOf(lookup.info.owner, friend))
        ? (lookup.info.owner ?? null)
        : null,

    cardGroups: groupedPayableCards,
    cardSearch,
    setCardSearch,
    setCard(next: TransferCard) {
      setChosen(next);
      setCardSearch('');
      if (origin === 'DEFAULT_ISSUER') checkAgain(next.merchantWalletAddress);
    },

    setAmount,
    /** 1.5 → 1.50; what is no amount stays as it is. */
    completeAmount() {
      if (cents !== null && cents > BigInt(0)) {
        setAmount(normalizeDisplayAmountToFixedDecimals(amount));
      }
    },
    quantity,

    note: kept.note,
    setNote: (text: string) => kept.setNote([...text].slice(0, NOTE_MAX_LENGTH).join('')),
    setRecipient(text: string) {
      const line = text.replace(/[\r\n]+/g, '');
      kept.setRecipient(line);
      checkAgain(line.trim());
    },
  };
}

export type TransferForm = ReturnType<typeof useTransferForm>;
