import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getConsumerProfile } from '@/services/api/consumer';

/** Who pays, from which wallet. Without the address nothing can be paid. */
export function usePayer() {
  const { t } = useTranslation();
  const wallet = useLoaded(async ({ walletAddress }) => walletAddress, [], { isFinancial: true });
  const profile = useLoaded(() => accepted(getConsumerProfile()), []);
  const person = profile.phase === 'ready' ? profile.data : undefined;
  return {
    name: person?.nickname || person?.id || t('asset.personalWallet'),
    avatarUrl: person?.avatarUrl,
    address: wallet.phase === 'ready' ? wallet.data : '',
    hasFailed: wallet.phase === 'failed',
    retry: wallet.refresh,
  };
}
