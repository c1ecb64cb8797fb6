import { answered } from '@/services/api/answered';
import { getApiErrorStatus, isOutcomeUnknown } from '@/services/api/apiError';
import type { ApiEnvelope, PaymentSession } from '@/services/api/types';

const RETRY_MS = 2000;
const TOO_MANY_REQUESTS = 429;

type Waiting = {
  /** Whether somebody still waits for the answer. */
  isWanted: () => boolean | Promise<boolean>;
  /** Called whenever the server could not be asked. */
  onSilence?: () => void;
};

/**
 * Asks until the server says where a payment stands: as long as nobody knows, money may have moved. Null
 * when there is no such payment for this person, or nobody waits any more.
 */
export async function readUntilAnswered(
  read: () => Promise<ApiEnvelope<PaymentSession>>,
  { isWanted, onSilence }: Waiting,
): Promise<PaymentSession | null> {
  while (await isWanted()) {
    try {
      return await answered(read());
    } catch (error) {
      const isSilent = isOutcomeUnknown(error) || getApiErrorStatus(error) === TOO_MANY_REQUESTS;
      if (!isSilent) return null;
    }
    onSilence?.();
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
  }
  return null;
}
