import { useIsFocused } from 'expo-router';
import type { PropsWithChildren } from 'react';

import { useTranslation } from '@/i18n';
import { LoadingPage } from '@/ui/LoadingPage';
import { TitledPage } from '@/ui/TitledPage';

/**
 * The frame of both pages. What it shows belongs to a merchant, who can take it away: so it goes as
 * soon as another page covers this one, and is loaded afresh afterwards.
 */
export function MerchantNoticesPage({ children }: PropsWithChildren) {
  const { t } = useTranslation();
  const isFocused = useIsFocused();
  return (
    <TitledPage material="chrome" title={t('walletNotices.title')}>
      {isFocused ? children : <LoadingPage />}
    </TitledPage>
  );
}
