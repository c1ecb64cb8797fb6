/*
 * Fills the place of a profile that can't be shown, under a general title and with a way back to
 * the Ledger tab. One optional callback decides between a spinner and a failure page with a retry
 * button.
 */
import { useTranslation } from '@/i18n';
import { goBackOr } from '@/platform/navigation';
import { LoadingPage } from '@/ui/LoadingPage';
import { RetryPage } from '@/ui/RetryPage';
import { TitledPage } from '@/ui/TitledPage';

type Props = {
  /** Without it the page is still on its way. */
  onRetry?: () => void;
};

/** Stands in for somebody's page. */
export function ProfileMissing({ onRetry }: Props) {
  const { t } = useTranslation();
  return (
    <TitledPage title={t('ledger.profileTitle')} onBack={() => goBackOr('/(tabs)/ledger')}>
      {onRetry ? (
        <RetryPage
          buttonTestID="profile-retry"
          message={t('chatx.profileLoadFailed')}
          onRetry={onRetry}
        />
      ) : (
        <LoadingPage />
      )}
    </TitledPage>
  );
}
