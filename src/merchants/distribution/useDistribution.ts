/*
 * Carries one distribution through form, review and sending. A review turns the typed recipient
 * and amount into a draft with its own key, submitting hands exactly that draft to sendDraft and
 * tracks the accepted operation, and cancelling removes it and leads back to the form. These steps
 * share one useAction, and thus one busy state and one error.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useAction } from '@/loading/useAction';
import { random } from '@/platform/random';
import { accepted } from '@/services/api/accepted';
import { distributeToken, resolveRecipient } from '@/services/api/tokens';
import type { InventoryToken } from '@/services/api/types';
import { useAsyncOperation } from '@/services/api/useAsyncOperation';

import { distributionKey, isDistributable, makeDistributionDraft } from './distributionDraft';
import { distributionFault, isRefusedForGood } from './distributionFaults';
import { checkActive, type OpenedDistribution } from './openDistribution';
import { scannedRecipient } from './scannedRecipient';
import { sendDraft } from './sendDraft';

/** One distribution, from the form over the review to its end. */
export function useDistribution({ shop, records, recent, draft: stored }: OpenedDistribution) {
  const { contextId } = shop;
  const [recipient, setRecipient] = useState('');
  const [amount, setAmount] = useState('');
  const [draft, setDraft] = useState(stored);
  // A draft found on opening may have been sent already, so the page starts with its review and
  // without a way to cancel.
  const [isStored, setStored] = useState(stored !== null);
  const { run, isBusy, error } = useAction();
  const { operation, track } = useAsyncOperation({ contextId });

  // Recipient and amount stay filled in, so they can be corrected and reviewed again.
  function toForm() {
    setDraft(null);
    setStored(false);
  }

  return {
    recipient,
    setRecipient,
    amount,
    setAmount,
    draft,
    /** It may have been sent, and will be sent again under the same key. */
    isStored,
    mayCancel: !isStored || isRefusedForGood(error),
    /** There once the server has accepted the draft. */
    operation,
    isBusy,
    error,

    /** Fills in whom a code names, or says that it names nobody. */
    takeScanned: (text: string) => void run(async () => scannedRecipient(text), setRecipient),

    review(token: InventoryToken) {
      Keyboard.dismiss();
      void run(async () => {
        await checkActive(contextId);
        // With a balance of 5.00, an amount of 5 passes, while 0 and 5.01 do not.
        if (!isDistributable(amount.trim(), token)) throw distributionFault('INVALID_AMOUNT');
        const found = await accepted(resolveRecipient(recipient.trim(), { contextId }));
        await checkActive(contextId);
        // Made once for each review. A resend reuses it, which is what keeps the server from
        // distributing twice.
        const idempotencyKey = distributionKey(random.bytes(16));
        const typedRecipient = recipient;
        return makeDistributionDraft({
          token,
          amount,
          typedRecipient,
          found,
          recent,
          idempotencyKey,
        });
      }, setDraft);
    },

    submit() {
      if (!draft) return;
      // A result of null means that the page or the wallet was left while the draft stayed in the
      // storage, so it counts as stored.
      void run(
        async ({ isWanted }) => {
          await checkActive(contextId);
          const isActive = () =>
            checkActive(contextId).then(
              () => true,
              () => false,
            );
          try {
            return await sendDraft(draft, {
              records,
              distribute: (reviewed) => accepted(distributeToken(reviewed, { contextId })),
              isCurrent: async () => (await isWanted()) && (await isActive()),
            });
          } catch (reason) {
            // Asks the records instead of guessing from the error: sendDraft removes a draft after
            // a refused first attempt, but keeps it after a lost answer.
            setStored(await records.holds(draft));
            throw reason;
          }
        },
        (accepting) => (accepting ? track(accepting) : setStored(true)),
      );
    },

    /** Forgets the draft, also a stored one whose resend was refused. */
    cancel: () =>
      void run(async () => {
        if (draft) await records.removeDraft(draft);
      }, toForm),
  };
}

export type Distribution = ReturnType<typeof useDistribution>;
