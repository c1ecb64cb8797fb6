/*
 * Joins two independent loads, the wallet address and the profile. Only a failed wallet gives a
 * fault, with a retry that reloads the wallet alone; without a profile the name falls back to a
 * translated default.
 */
import { useMemo } from 'react';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getConsumerProfile } from '@/services/api/profile';
import type { Feedback } from '@/ui/form/FeedbackCard';

/** Who pays, from which wallet. Without the address nothing can be paid. */
export function usePayer() {
  const { t } = useTranslation();
  const wallet = useLoaded(async ({ walletAddress }) => walletAddress, [], { isFinancial: true });
  const profile = useLoaded(() => accepted(getConsumerProfile()), []);
  const person = profile.phase === 'ready' ? profile.data : undefined;

  const { phase, refresh } = wallet;
  // Memoized so that the feedback object stays the same across renders until the phase, the
  // refresh function or the language function changes.
  const fault = useMemo<Feedback | undefined>(
    () =>
      phase === 'failed'
        ? {
            tone: 'error',
            title: t('scan.payFailed'),
            message: t('scan.securityCheckUnavailable'),
            action: { label: t('common.retry'), run: refresh },
          }
        : undefined,
    [phase, refresh, t],
  );
  return {
    name: person?.nickname || person?.id || t('asset.personalWallet'),
    avatarUrl: person?.avatarUrl,
    address: wallet.phase === 'ready' ? wallet.data : '',
    fault,
  };
}
