import { useCallback } from 'react';

import { openRoute } from '@/platform/navigation';

import type { DirectTransferIntentRecord } from '../chatIntents/directIntentFormat';
import { copyOf } from '../intents/copyOf';
import { useQuestion } from './useQuestion';

/**
 * Asks whether to pay a chat friend although the outcome of earlier payments is open:
 *
 *     const unresolved = useUnresolvedIntentAcknowledgement();
 *     const acknowledgeUnresolved = unresolved.request;
 *     payFriend(engines, session, draft, { authorize, acknowledgeUnresolved, … });
 *
 *     <UnresolvedIntentSheet {...unresolved.sheetProps} />
 */
export function useUnresolvedIntentAcknowledgement() {
  const { ask, isOpen, cancel, subject, agree, decline } =
    useQuestion<DirectTransferIntentRecord[]>();
  const request = useCallback(
    async (records: DirectTransferIntentRecord[]) =>
      records.length > 0 && !isOpen() && ask(copyOf(records)),
    [ask, isOpen],
  );
  return {
    request,
    cancel,
    sheetProps: {
      records: subject,
      onContinue: agree,
      onCancel: decline,
      onReview() {
        decline();
        openRoute('/direct-transfer-recovery');
      },
    },
  };
}
