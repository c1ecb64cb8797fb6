import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { LoadingPage } from '@/ui/LoadingPage';
import NavBar from '@/ui/NavBar';
import { RetryPage } from '@/ui/RetryPage';
import { themedStyles } from '@/ui/theme';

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
  const styles = useStyles();
  const opened = useLoaded((_, run) => openDistribution(contextId, run), [contextId]);
  if (opened.phase === 'ready') {
    return <DistributionPage opened={opened.data} contractAddress={contractAddress} />;
  }
  return (
    <View style={styles.page}>
      <NavBar title={t('walletAccounts.distribute')} onBack={goBack} />
      {opened.phase === 'loading' ? (
        <LoadingPage />
      ) : (
        <RetryPage message={t('walletAccounts.loadFailed')} onRetry={opened.refresh} />
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
}));
