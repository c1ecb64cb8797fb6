import { useIsFocused } from 'expo-router';
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { LoadingPage } from '@/ui/LoadingPage';
import NavBar from '@/ui/NavBar';
import { themedStyles } from '@/ui/theme';

/**
 * The frame of both pages. What it shows belongs to a merchant, who can take it away: so it goes as
 * soon as another page covers this one, and is loaded afresh afterwards.
 */
export function MerchantNoticesPage({ children }: PropsWithChildren) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isFocused = useIsFocused();
  return (
    <View style={styles.page}>
      <NavBar material="chrome" title={t('walletNotices.title')} onBack={goBack} />
      {isFocused ? children : <LoadingPage />}
    </View>
  );
}

const useStyles = themedStyles(({ colors }) => ({ page: { flex: 1, backgroundColor: colors.bg } }));
