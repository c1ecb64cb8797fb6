/*
 * Tells the user that a merchant couldn't be loaded, in a card under a navigation bar that leads
 * back. The caller decides by onRetry whether the page offers another attempt.
 */
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import NavBar from '@/ui/NavBar';
import { Pull } from '@/ui/Pull';
import { themedStyles, useTheme } from '@/ui/theme';

/** In place of a merchant that couldn't be loaded, or that the address doesn't name. */
export function MerchantUnavailable({ onRetry }: { onRetry?: () => void }) {
  // With onRetry there are two ways to try again, the pull and the button, and both call it
  // directly. Without it neither is drawn, which suits an address that names no merchant: another
  // attempt would end the same way.
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The card sits in a ScrollView because the pull gesture needs one.
  return (
    <>
      <NavBar material="chrome" title={t('screens.merchantDetail')} onBack={goBack} />
      <ScrollView
        style={styles.page}
        contentContainerStyle={styles.content}
        refreshControl={onRetry && <Pull of={{ refresh: onRetry }} />}
      >
        <View style={styles.card}>
          <AppIcon name="discover" size={36} color={colors.textMuted} />
          <AppText role="alert" preset="headline" style={styles.centred}>
            {t('merchantDetail.loadFailed')}
          </AppText>
          <AppText preset="subhead" style={[styles.centred, styles.muted]}>
            {t('merchantDetail.loadFailedHint')}
          </AppText>
          {onRetry && (
            <Button
              testID="consumer-merchant-detail-loadfailed-action"
              label={t('common.retry')}
              variant="secondary"
              onPress={onRetry}
            />
          )}
        </View>
      </ScrollView>
    </>
  );
}

/**
 * The shared card is spread first, so the alignment, gap and padding given here win over its own.
 */
const useStyles = themedStyles(({ colors, card, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { padding: spacing.xl },
  card: { ...card, alignItems: 'center', gap: spacing.md, padding: spacing._2xl },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
}));
