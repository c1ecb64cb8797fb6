/*
 * Pays through the chat engine, with the question about equal wallet payments put in front of the
 * proof. The question travels inside `authorize`, so it waits until the engine wants a proof, and
 * a no reaches the engine as false in place of one.
 */
import type { FinancialSession } from '@/session/types';

import type { DirectTransferIntentService } from '../chatIntents/createDirectTransferIntentService';
import type { DirectTransferIntentRecord } from '../chatIntents/directIntentFormat';
import {
  type DirectTransferInput,
  normalizeDirectTransferDraft,
} from '../chatIntents/normalizeDirectTransferDraft';
import type { DirectTransferConfirmOptions } from '../chatIntents/types';
import { askingFirst } from './askingFirst';
import type { Ask, EqualPayments } from './createEqualPayments';

type Engines = {
  chat: Pick<DirectTransferIntentService, 'confirm'>;
  equalPayments: Pick<EqualPayments, 'isWantedBesideWallet'>;
};

export type PayFriendOptions = DirectTransferConfirmOptions & { confirmBesideWallet: Ask };

/** Pays a chat friend what the person has confirmed. */
export function payFriend(
  { chat, equalPayments }: Engines,
  session: FinancialSession,
  input: DirectTransferInput,
  { confirmBesideWallet, ...options }: PayFriendOptions,
): Promise<DirectTransferIntentRecord> {
  const isWanted = () => {
    // Wallet records hold cents, so the amount has to be normalized before the two can be
    // compared.
    const { draft, amountCents } = normalizeDirectTransferDraft(input);
    const payment = { ...draft, amountCents };
    return equalPayments.isWantedBesideWallet(session, payment, confirmBesideWallet);
  };
  const authorize = askingFirst(isWanted, options.authorize);
  // `authorize` has to follow the spread, or the caller's own would replace it and nobody would be
  // asked.
  return chat.confirm(session, input, { ...options, authorize });
}
