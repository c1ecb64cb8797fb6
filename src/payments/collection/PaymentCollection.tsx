/*
 * Shows the form of one collection until its hook reports an end, and the result from then on.
 */
import type { PaymentSessionPreview } from '@/services/api/types';

import { CollectionForm } from './CollectionForm';
import { CollectionResult } from './CollectionResult';
import type { ScannedCode } from './requestPayment';
import { usePaymentCollection } from './usePaymentCollection';

type Props = { code: ScannedCode; preview: PaymentSessionPreview };

export function PaymentCollection({ code, preview }: Props) {
  // Called above the choice of view, so the typed amount survives when an end is withdrawn and the
  // form returns.
  const collection = usePaymentCollection(code, preview);
  const { end, amount, isBusy, contextId } = collection;
  return end ? (
    <CollectionResult
      end={end}
      isOpen={isBusy}
      preview={preview}
      amount={amount}
      contextId={contextId}
    />
  ) : (
    <CollectionForm collection={collection} preview={preview} />
  );
}
