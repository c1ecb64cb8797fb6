/*
 * Loads the merchant whose id is in the address and shows their header, hours and contacts in one
 * scrolling page. useLoaded holds the state of the request, and useReloads repeats it when the
 * screen or the app comes back. From that state the screen derives two values, `isLoading` and
 * `merchant`, which pick what is drawn.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { useReloads } from '@/loading/useReloads';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { getConsumerMerchantDetail } from '@/services/api/merchants';
import { LoadingPage } from '@/ui/LoadingPage';
import { RetryPage } from '@/ui/RetryPage';
import { TitledPage } from '@/ui/TitledPage';

import { ContactRows } from './ContactRows';
import { HoursTable } from './HoursTable';
import { IssuerHeader } from './IssuerHeader';

async function loadMerchant(merchantId: string) {
  // Inside an async function this becomes a rejected promise, so a missing id ends like any failed
  // load and no request is sent.
  if (!merchantId) throw new Error('The address names no merchant.');
  return accepted(getConsumerMerchantDetail(merchantId));
}

/** Who a merchant is, when they are open, and how to reach them. */
export function IssuerInfoScreen() {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const { merchantId = '' } = useTextParameters<'/issuer-info'>();
  const loaded = useLoaded(() => loadMerchant(merchantId), [merchantId]);
  // Old hours and numbers are never shown while newer ones are on their way.
  useReloads(loaded.refresh, { onFocus: true, onForeground: true });
  // A refresh counts as loading too, though the earlier data is still at hand.
  const isLoading = loaded.phase === 'loading' || (loaded.phase === 'ready' && loaded.isRefreshing);
  // Data left over from before a failed refresh is withheld as well. So exactly one of the three
  // parts below is drawn: the loading page, the merchant, or the retry page.
  const merchant =
    loaded.phase === 'ready' && !isLoading && !loaded.refreshError ? loaded.data : undefined;

  return (
    <TitledPage testID="issuer-info" material="chrome" title={merchant?.name}>
      {isLoading && <LoadingPage />}
      {merchant && (
        <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}>
          <IssuerHeader merchant={merchant} />
          <HoursTable businessHours={merchant.businessHours} />
          <ContactRows merchant={merchant} />
        </ScrollView>
      )}
      {!isLoading && !merchant && (
        <RetryPage
          message={t('merchantDetail.loadFailed')}
          buttonTestID="issuer-info-retry"
          onRetry={loaded.refresh}
        />
      )}
    </TitledPage>
  );
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 640, alignSelf: 'center' },
});
