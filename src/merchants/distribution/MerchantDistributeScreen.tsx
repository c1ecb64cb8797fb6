import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { useTextParameters } from '@/platform/useTextParameters';
import { LoadingPage } from '@/ui/LoadingPage';
import { RetryPage } from '@/ui/RetryPage';
import { TitledPage } from '@/ui/TitledPage';

import { DistributionPage } from './DistributionPage';
import { openDistribution } from './openDistribution';

/** Nothing of one wallet or Token may stand over another one, so each pair gets a page of its own. */
export function MerchantDistributeRoute() {
  const { contextId = '', contractAddress = '' } = useTextParameters<'/merchant-distribute'>();
  const wanted = { contextId, contractAddress };
  return <MerchantDistributeScreen key={JSON.stringify(wanted)} {...wanted} />;
}

type Props = { contextId: string; contractAddress: string };

/** Where a merchant's staff send somebody a Token out of the store's wallet. */
function MerchantDistributeScreen({ contextId, contractAddress }: Props) {
  const { t } = useTranslation();
  const opened = useLoaded((_, run) => openDistribution(contextId, run), [contextId]);
  if (opened.phase === 'ready') {
    return <DistributionPage opened={opened.data} contractAddress={contractAddress} />;
  }
  return (
    <TitledPage title={t('walletAccounts.distribute')}>
      {opened.phase === 'loading' ? (
        <LoadingPage />
      ) : (
        <RetryPage message={t('walletAccounts.loadFailed')} onRetry={opened.refresh} />
      )}
    </TitledPage>
  );
}
