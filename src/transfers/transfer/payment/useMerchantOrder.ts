import { type TextKey, useTranslation } from '@/i18n';
import { normalizeDisplayAmountToStoredCents } from '@/i18n/amounts';
import { useAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { deviceKey } from '@/payments/public/deviceKey';
import { replaceRoute } from '@/platform/navigation';
import type { MoneyFailure } from '@/services/api/moneyAnswer';
import { getPaymentSecurityStatus } from '@/services/api/paymentSecurity';
import type { FinancialSession } from '@/session';

import { useWalletTransferDecisions } from '../../questions/useWalletTransferDecisions';
import { equalPayments } from '../../ways/equalPayments';
import type { MerchantOrder } from './createMerchantOrders';
import { merchantOrders } from './merchantOrders';
import { provePayer } from './provePayer';
import { usePinQuestion } from './usePinQuestion';

type Payment = {
  session: FinancialSession;
  order: MerchantOrder;
  symbol: string;
  /** The person can't prove who they are. An equal payment of before may have been made all the same. */
  onUnproven: (reason: TextKey, failure: MoneyFailure) => void;
  onFailed: (error: unknown) => void;
};

/**
 * Pays a merchant from a chat. Unlike all other payments it goes on when the page is left: as long as
 * `isOpen` says that the same account's page still stands somewhere, its receipt is shown.
 */
export function useMerchantOrder(isOpen: () => boolean) {
  const { t } = useTranslation();
  const beginVisit = useVisit();
  const pin = usePinQuestion();
  const decisions = useWalletTransferDecisions();
  const { run, isBusy } = useAction();

  function pay({ session, order, symbol, onUnproven, onFailed }: Payment) {
    const isActive = beginVisit();
    const payOrder = merchantOrders.begin(session, order);

    /** Gives true, false when they gave up, or why they can't pay. */
    async function prove() {
      const { merchantId, tokenAddress, amount } = order;
      const amountCents = normalizeDisplayAmountToStoredCents(amount);
      const isWanted = await equalPayments.isWantedBesideWallet(
        session,
        { merchantId, tokenAddress, amountCents },
        decisions.acknowledgeUnresolved,
      );
      if (!isWanted) return false;
      const promptText = t('biometric.paymentPrompt');
      return provePayer({ getPaymentSecurityStatus, deviceKey, promptText, askPin: pin.ask });
    }

    async function proveAndPay() {
      const proof = await prove();
      if (!isActive() || proof === false) return;
      if (proof !== true) {
        const isInDoubt = await merchantOrders.mayBePaid(session, order);
        return isActive() && onUnproven(proof, isInDoubt ? 'unknown' : 'refused');
      }

      const answer = await payOrder(isOpen);
      if (!answer || !isOpen()) return;
      const { operationId, status = 'QUEUED', txHash = '', createdAt } = answer;
      replaceRoute('/payment-receipt', {
        ...(operationId ? { operationId, operationStatus: status } : { txHash }),
        amount: order.amount,
        symbol,
        merchantAddress: order.targetWalletAddress,
        timestamp: String(createdAt),
      });
    }

    void run(proveAndPay, undefined, (error) => isActive() && onFailed(error));
  }

  return { pay, isBusy, pinModal: pin.modalProps, decisionSheet: decisions.sheetProps };
}
