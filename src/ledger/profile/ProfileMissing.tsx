import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBackOr } from '@/platform/navigation';
import { LoadingPage } from '@/ui/LoadingPage';
import NavBar from '@/ui/NavBar';
import { RetryPage } from '@/ui/RetryPage';
import { themedStyles } from '@/ui/theme';

type Props = {
  /** Without it the page is still on its way. */
  onRetry?: () => void;
};

/** Stands in for somebody's page. */
export function ProfileMissing({ onRetry }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.page}>
      <NavBar title={t('ledger.profileTitle')} onBack={() => goBackOr('/(tabs)/ledger')} />
      {onRetry ? (
        <RetryPage
          buttonTestID="profile-retry"
          message={t('chatx.profileLoadFailed')}
          onRetry={onRetry}
        />
      ) : (
        <LoadingPage />
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors }) => ({ page: { flex: 1, backgroundColor: colors.bg } }));
