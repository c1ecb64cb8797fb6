import { centsToDisplay } from '@/i18n/amounts';
import type { FinancialSession } from '@/session';

import { isInDoubt } from '../chatIntents/doubts';
import { directTransferIntents } from '../public/directTransferIntents';
import type { WalletTransferDraft } from '../public/walletTransferIntents';
import { merchantOrders } from '../transfer/payment/merchantOrders';

/**
 * Whether an equal payment may have been made from a chat without anybody knowing. Those are stored apart
 * from the payments of the wallet, whose engine can't ask about them.
 */
export async function isInDoubtInChat(
  session: FinancialSession,
  { merchantId, tokenAddress, amountCents }: WalletTransferDraft,
  /** The person who is paid. */
  recipientId: string | undefined,
): Promise<boolean> {
  if (merchantId) {
    const amount = centsToDisplay(amountCents);
    return merchantOrders.hasDoubtAbout(session, { merchantId, tokenAddress, amount });
  }
  const transfers = await directTransferIntents.list(session);
  return transfers.some(
    (record) =>
      isInDoubt(record) &&
      record.backend === session.environment.baseUrl &&
      record.request.recipientId === recipientId &&
      record.request.tokenAddress === tokenAddress &&
      record.amountCents === amountCents,
  );
}
