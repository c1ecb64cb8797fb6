/*
 * Joins the typed recipient and amount, the wallet's cards and the address lookup into one
 * Transfer, and returns it with the handlers that change it. Data runs in a circle: the chosen
 * card may give the recipient, the recipient is looked up, and the answer goes into which cards
 * are offered and so into the card. When that card isn't the stored one, it is stored and the hook
 * runs again. Typed text lives in `kept`.
 */
import { useState } from 'react';

import { centsOf, normalizeDisplayAmountToFixedDecimals } from '@/i18n/amounts';

import { NOTE_MAX_LENGTH } from '../form/amountRules';
import { resolveRecipientMerchant } from '../form/recipientRules';
import { isSameCard, type TransferCard } from '../form/transferCard';
import { useAddressLookup } from '../form/useAddressLookup';
import { useTransferAmount } from '../form/useTransferAmount';
import { useTransferCards } from '../form/useTransferCards';
import { chooseCard } from './cards/chooseCard';
import { useTransferWallet } from './cards/useTransferWallet';
import { recipientOwnerOf } from './rules/describeTransfer';
import type { Transfer } from './rules/judgeTransfer';
import type { TransferRoute } from './rules/transferRoute';
import type { KeptForm } from './useKeptForm';

/** The form as it is filled in, and what changes it. `rules/` says what follows from it. */
export function useTransferForm(route: TransferRoute, kept: KeptForm) {
  const wallet = useTransferWallet();
  const [chosen, setChosen] = useState<TransferCard | null>(null);
  const [cardSearch, setCardSearch] = useState('');

  const { origin } = kept;
  // Read from the stored card, since the card worked out below depends on this recipient. Until
  // one is stored, the default recipient is empty.
  const issuersWallet = chosen?.merchantWalletAddress ?? '';
  const recipient = (origin === 'DEFAULT_ISSUER' ? issuersWallet : kept.recipient).trim();
  const { lookup, lookAgain } = useAddressLookup(recipient);
  /** A recipient who was chosen once more gets another look, for example after a failed one. */
  const checkAgain = (next: string) => {
    if (next === recipient) void lookAgain();
  };

  const { cards, groupedPayableCards, recipientMerchant } = useTransferCards({
    assets: wallet.assets,
    recipientInfo: lookup.info,
    fromChatRoomId: route.chat?.roomId,
    recipientOrigin: origin,
    recipient: kept.recipient,
    cardSearch,
  });
  const offered = chooseCard(cards, chosen, route);
  // Whose the address is decides which cards can pay. Another one picked before that would clear the amount.
  const isOwnerOpen =
    origin === 'EXPLICIT' &&
    recipient !== '' &&
    (lookup.phase === 'looking' || (lookup.phase === 'none' && chosen !== null));
  // The same card may come back as a newer object and is taken at once; a different one, or none,
  // has to wait while the owner is open.
  const isOther = !offered || !isSameCard(chosen, offered);
  const card = isOwnerOpen && isOther ? chosen : offered;
  // Setting state during render makes React run the hook again at once. It ends when the very same
  // object comes back; a fresh copy on each render would loop until React throws.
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

  const owner = recipientOwnerOf({ route, card, recipient, origin, lookup });
  const expectedMerchant = owner ? resolveRecipientMerchant({ address: recipient, owner }) : null;
  const merchant = lookup.phase === 'looking' ? expectedMerchant : recipientMerchant;
  const transfer: Transfer = { route, cards, card, amount, recipient, origin, lookup, merchant };
  return {
    ...transfer,
    wallet,

    cardGroups: groupedPayableCards,
    cardSearch,
    setCardSearch,
    setCard(next: TransferCard) {
      setChosen(next);
      setCardSearch('');
      // Here the card brings the recipient along. Two cards with one merchant address leave it
      // unchanged, so another look has to be asked for.
      if (origin === 'DEFAULT_ISSUER') checkAgain(next.merchantWalletAddress);
    },

    quantity,
    setAmount,
    /** 1.5 → 1.50; what is no amount stays as it is. */
    completeAmount() {
      const isAmount = (centsOf(amount) ?? 0) > 0;
      if (isAmount) setAmount(normalizeDisplayAmountToFixedDecimals(amount));
    },

    /** What was just paid mustn't be paid again by the next press. */
    clearAmount() {
      quantity.setPayQuantity(0);
      setAmount('');
    },

    lookAgain,
    setRecipient(text: string) {
      kept.setRecipient(text);
      checkAgain(text.trim());
    },

    note: kept.note,
    // Spreading cuts by code points, so an emoji made of two UTF-16 units counts as one and isn't
    // split in half.
    setNote: (text: string) => kept.setNote([...text].slice(0, NOTE_MAX_LENGTH).join('')),
  };
}

export type TransferForm = ReturnType<typeof useTransferForm>;
