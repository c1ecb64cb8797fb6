import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

/** Covers the wallet, which is drawn meanwhile, until it is known what lies in it. */
export function WalletLoading() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID="consumer-wallet-loading-shell" style={styles.page}>
      <Spinner size="small" color={colors.textTertiary} />
      <AppText preset="footnote" style={styles.text}>
        {t('home.loadingWalletCopy')}
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: {
    position: 'absolute',
    inset: 0,
    zIndex: 2, // the bar above the pages has one, too
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: spacing.xl,
    backgroundColor: colors.bg,
  },
  text: { color: colors.textTertiary, textAlign: 'center' },
}));
