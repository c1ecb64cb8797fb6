import type { PaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { apiError } from '@/services/api/apiError';
import type { DiscardQuote, PaymentAuthorizationRequest } from '@/services/api/types';
import type { FinancialSession, Run } from '@/session';

import type { RecordSlot } from './createRecordSlot';
import { chooseDiscardRecord, discardRecordKey, isQuoteFor } from './discardRecord';

export type Payer = {
  /** Whether the person still looks at the page that they pay on. */
  isActive: () => boolean;
  authorize: (
    session: FinancialSession,
    options: { isActive: () => boolean; paymentRequest: PaymentAuthorizationRequest },
  ) => Promise<PaymentAuthorization>;
};

type Preparation = Payer & {
  quote: DiscardQuote;
  run: Run<FinancialSession>;
  slot: RecordSlot;
  newKey: () => string;
};

/**
 * Everything that comes before the amount can leave. Nothing is stored until the person has proved that they
 * pay, and nothing may be sent that isn't stored. Gives "stopped" when nobody wants to pay any more, and
 * "elsewhere" when another page has paid meanwhile.
 */
export async function prepareDiscard({
  quote,
  run: { owner: session, isCurrent },
  slot,
  newKey,
  authorize,
  isActive,
}: Preparation) {
  if (!session || !isQuoteFor(session, quote)) throw apiError('', 'SESSION_MISSING');
  const record = chooseDiscardRecord(quote, slot.getRecord(), newKey);
  const proof = await authorize(session, {
    isActive,
    paymentRequest: {
      kind: 'TRANSFER',
      key: record.idempotencyKey,
      tokenAddress: quote.tokenAddress,
      target: quote.collectorAddress,
      amount: quote.amount,
    },
  });
  const mayPay = async () => isActive() && (await isCurrent());
  if (proof === false || !(await mayPay())) return 'stopped';

  const undo = await slot.write(discardRecordKey(session, quote.tokenAddress), record).catch(() => {
    throw apiError('', 'INTENT_STORAGE_INVALID');
  });
  if (!undo) return 'elsewhere';
  if (!(await mayPay())) {
    await undo();
    return 'stopped';
  }
  return { session, record, authorization: proof === true ? undefined : proof };
}

export type PreparedDiscard = Exclude<Awaited<ReturnType<typeof prepareDiscard>>, string>;
