import { GIFT_CARD_THEMES, type GiftCardTheme } from '@tavrin/shared-domain';
import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { centsOf, normalizeDisplayAmountToFixedDecimals, readTypedAmount } from '@/i18n/amounts';
import type { ChatFriend, EffectiveAsset } from '@/services/api/types';

import { MAX_CODE_POINTS } from '../chatIntents/normalizeDirectTransferDraft';
import { nameOnCard } from './friendNames';

const { recipientDisplayName: MAX_NAME, blessingMessage: MAX_BLESSING } = MAX_CODE_POINTS;

/** Counts an emoji as one, like the server. */
const firstCharacters = (text: string, count: number) => [...text].slice(0, count).join('');

/** A gift as it is made up: the whole balance, for the friend, with the first design. */
export function useGiftForm(asset: EffectiveAsset, friend: ChatFriend) {
  const { t } = useTranslation();
  const [amount, setAmount] = useState<string>(asset.balance);
  const [theme, setTheme] = useState<GiftCardTheme>(GIFT_CARD_THEMES[0]);
  const [recipientName, setRecipientName] = useState(firstCharacters(nameOnCard(friend), MAX_NAME));
  const [ownBlessing, setOwnBlessing] = useState<string>();

  return {
    amount,
    theme,
    recipientName,
    /** That of the design until somebody writes one, and be it an empty one. */
    blessing: ownBlessing ?? t(theme.blessingKey),

    typeAmount: (typed: string) => setAmount(readTypedAmount(typed)),
    tidyAmount() {
      if (centsOf(amount)) setAmount(normalizeDisplayAmountToFixedDecimals(amount));
    },
    clearAmount: () => setAmount(''),
    chooseTheme: setTheme,
    typeRecipientName: (typed: string) => setRecipientName(firstCharacters(typed, MAX_NAME)),
    typeBlessing: (typed: string) => setOwnBlessing(firstCharacters(typed, MAX_BLESSING)),
  };
}
