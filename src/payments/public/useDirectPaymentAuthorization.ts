import { useEffect, useMemo, useState, useSyncExternalStore } from 'react';

import { t, useTranslation } from '@/i18n';
import * as server from '@/services/api/paymentSecurity';
import { authStore, registerLogoutHook } from '@/session';

import { createPaymentAuthorization } from '../authorization/createPaymentAuthorization';
import { createScreenAuthorization } from '../authorization/createScreenAuthorization';
import { deviceKey } from './deviceKey';

export type { PaymentAuthorization } from '../authorization/createPaymentAuthorization';
export { DirectPaymentSecurityError } from '../authorization/DirectPaymentSecurityError';

const authorizeDirectPayment = createPaymentAuthorization({ authStore, deviceKey, server });

/**
 * Has the person prove that they pay. Every request that moves money from the personal wallet is
 * preceded by it, also when it is sent again:
 *
 *     const authorization = useDirectPaymentAuthorization();
 *     const proof = await authorization.authorize(session, { paymentRequest, isActive });
 *     if (proof === false) return;
 *     transferToken(…, { idempotencyKey, authorization: proof === true ? undefined : proof }, session);
 *
 *     <AuthorizationPinModal authorization={authorization} />
 */
export function useDirectPaymentAuthorization() {
  const { t: translate } = useTranslation();
  const [screen] = useState(() =>
    createScreenAuthorization({
      authorizeDirectPayment,
      registerLogoutHook,
      getPromptText: () => t('biometric.paymentPrompt'),
    }),
  );
  useEffect(() => screen.start(), [screen]);
  const { phase, attempt, wasWrong } = useSyncExternalStore(screen.subscribe, screen.getSnapshot);
  return useMemo(
    () => ({
      authorize: screen.authorize,
      pinVisible: phase !== 'hidden',
      isCheckingPin: phase === 'checking',
      pinError: wasWrong ? translate('paymentErrors.pinInvalid') : null,
      pinAttempt: attempt,
      onPinSubmit: screen.submitPin,
      onPinCancel: screen.cancel,
    }),
    [screen, phase, attempt, wasWrong, translate],
  );
}

export type DirectPaymentAuthorization = ReturnType<typeof useDirectPaymentAuthorization>;
