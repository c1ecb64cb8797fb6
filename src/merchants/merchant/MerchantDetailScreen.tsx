/*
 * Reads the merchant's id from the address, follows that merchant's page store, and chooses
 * between loading, unavailable and the content.
 */
import { useLocalSearchParams } from 'expo-router';
import { useSyncExternalStore } from 'react';

import { useReloads } from '@/loading/useReloads';
import { goBack } from '@/platform/navigation';
import { LoadingPage } from '@/ui/LoadingPage';
import NavBar from '@/ui/NavBar';

import { MerchantContent } from './MerchantContent';
import { MerchantUnavailable } from './MerchantUnavailable';
import { useMerchantPage } from './page/useMerchantPage';
import { useTabs } from './useTabs';

export function MerchantDetailScreen() {
  const { id } = useLocalSearchParams();
  // A parameter given twice arrives as an array and is refused like a missing one. No retry is
  // offered, as there is no id to load.
  if (!id || typeof id !== 'string') return <MerchantUnavailable />;
  // The key mounts a new page for another id, so no component state passes from one merchant to
  // the next.
  return <MerchantPage key={id} merchantId={id} />;
}

function MerchantPage({ merchantId }: { merchantId: string }) {
  const page = useMerchantPage(merchantId);
  const merchant = useSyncExternalStore(page.merchant.subscribe, page.merchant.getSnapshot);
  useReloads(page.reload, {}, merchant);
  const isReady = merchant.phase === 'ready';
  // Undefined means that the holdings aren't known yet, unlike false for none. The hook stands
  // above the returns because hooks must run in each render.
  const tabs = useTabs(isReady ? merchant.data.tokens.held.length > 0 : undefined);

  // A merchant that can't be had any more isn't shown as they once were.
  const isOutdated = isReady && merchant.refreshError !== undefined;
  if (merchant.phase === 'loading' || (isOutdated && merchant.isRefreshing)) {
    return (
      <>
        <NavBar material="chrome" onBack={goBack} />
        <LoadingPage />
      </>
    );
  }
  if (merchant.phase === 'failed' || isOutdated) {
    return <MerchantUnavailable onRetry={page.refresh} />;
  }
  return (
    <MerchantContent
      page={page}
      merchant={merchant.data}
      isRefreshing={merchant.isRefreshing}
      tabs={tabs}
    />
  );
}
