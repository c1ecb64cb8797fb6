import { useNavigation } from 'expo-router';
import { useEffect } from 'react';

import { useTextParameters } from '@/platform/useTextParameters';
import { pushIntent } from '@/services/push';

type Navigation = { setParams: (parameters: { sessionId: string }) => void };

/**
 * The payment request that this page was opened for: "" for none, undefined until that is known. What a
 * notification names can be taken only once, and a slow start mounts its page twice; so the route keeps it.
 */
export function useRequestedSessionId(): string | undefined {
  const { sessionId } = useTextParameters<'/payment-request'>();
  const navigation = useNavigation<Navigation>();
  useEffect(() => {
    if (sessionId) return;
    navigation.setParams(pushIntent.consumePaymentRequestFocus() ?? { sessionId: '' });
  }, [sessionId, navigation]);
  return sessionId;
}
