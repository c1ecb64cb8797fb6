/*
 * Loads the payment security status and runs the two actions that change it, enrolling this device
 * and revoking a credential. Each action reloads the status after it succeeds, so the list
 * reflects the server and not a local guess.
 */
import { useState } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import {
  deletePaymentBiometricCredential,
  getPaymentSecurityStatus,
} from '@/services/api/paymentSecurity';
import { isBiometricAvailable } from '@/session/biometricUnlock';

import { deviceKey } from '../public/deviceKey';

async function loadPaymentSecurity() {
  const status = await accepted(getPaymentSecurityStatus());
  const credentials = status.biometricCredentials ?? [];
  // A device that gives no answer can't be enrolled, but the others still show.
  const [hasBiometrics, isEnrolled] = await Promise.all([
    isBiometricAvailable().catch(() => false),
    deviceKey.isEnrolled(credentials).catch(() => false),
  ]);
  // Enrolment is offered only if biometrics work here and none of the listed credentials belongs
  // to this device.
  return {
    isPinSet: status.pinConfigured,
    credentials,
    canEnroll: hasBiometrics && !isEnrolled,
  };
}

export function usePaymentSecurity() {
  const { t } = useTranslation();
  const loaded = useLoaded(loadPaymentSecurity, [], { onFocus: true });
  const enrolment = useAction();
  const revocation = useAction();
  const [revokingId, setRevokingId] = useState<string>();

  // Order is priority: the first entry with an error wins, so a failed revocation hides a failed
  // refresh. With no error, both `error` and `fallback` are undefined and no text is shown.
  const failures: [error: unknown, fallback: TextKey][] = [
    [revocation.error, 'paymentSecurity.revokeFailed'],
    [enrolment.error, 'paymentSecurity.biometricEnrollFailed'],
    [loaded.phase === 'ready' && loaded.refreshError, 'paymentSecurity.loadFailed'],
  ];
  const [error, fallback] = failures.find(([each]) => each) ?? [];

  return {
    loaded,
    errorText: fallback && getLocalizedApiErrorMessage(t, wordsOf(error), fallback),
    isEnrolling: enrolment.isBusy,
    revokingId: revocation.isBusy ? revokingId : undefined,

    // Each action first clears the other's error, or an old message would outlive the new attempt.
    onEnroll() {
      revocation.forgetError();
      void enrolment.run(async ({ isWanted }) => {
        const prompt = t('paymentSecurity.biometricEnrollPrompt');
        await deviceKey.enrollBiometricCredential(prompt, { isCurrent: isWanted });
        await loaded.reload();
      });
    },

    onRevoke(credentialId: string) {
      enrolment.forgetError();
      // Never reset afterwards; the returned `revokingId` is masked by `isBusy` instead.
      setRevokingId(credentialId);
      void revocation.run(async () => {
        await accepted(deletePaymentBiometricCredential(credentialId));
        await loaded.reload();
      });
    },
  };
}
