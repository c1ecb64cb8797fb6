/*
 * Shows whether a payment PIN is set, with a row that opens the PIN page, and below it the
 * biometric devices. usePaymentSecurity supplies both the data and the actions; LoadedPage hands
 * the loaded data to the render function, so the rows never have to deal with a missing answer. A
 * failed action appears as an alert above the sections, which stay usable.
 */
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { LoadedPage } from '@/ui/LoadedPage';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { BiometricDevices } from './BiometricDevices';
import { usePaymentSecurity } from './usePaymentSecurity';

/** How the signed-in person can prove a payment. */
export function PaymentSecurityScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // `devices` gathers what remains, namely the progress flags and the two handlers, and is spread
  // into BiometricDevices. A field added to the hook's result therefore travels there too, unless
  // it is picked out here.
  const { loaded, errorText, ...devices } = usePaymentSecurity();

  return (
    <TitledPage title={t('paymentSecurity.title')} material="chrome">
      <LoadedPage loaded={loaded}>
        {({ isPinSet, credentials, canEnroll }) => (
          <ScrollView contentContainerStyle={styles.content}>
            {errorText && (
              <View role="alert" aria-live="polite" style={styles.error}>
                <AppText preset="subhead" style={styles.errorText}>
                  {errorText}
                </AppText>
              </View>
            )}
            <ThemedListGroup header={t('paymentSecurity.pinSectionTitle')}>
              <ListRow
                testID="payment-security-pin-row"
                leadingIcon={<AppIcon name="card" color={colors.text} />}
                title={t('paymentSecurity.pinRowLabel')}
                subtitle={t(
                  isPinSet ? 'paymentSecurity.pinConfigured' : 'paymentSecurity.pinNotConfigured',
                )}
                onPress={() => openRoute('/payment-security-pin')}
              />
            </ThemedListGroup>
            <BiometricDevices {...devices} credentials={credentials} canEnroll={canEnroll} />
          </ScrollView>
        )}
      </LoadedPage>
    </TitledPage>
  );
}

/**
 * The scroll content has no side padding, so the error box brings its own margins.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  content: { paddingBottom: spacing._4xl },
  error: {
    marginTop: spacing.xl,
    marginHorizontal: spacing.lg,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: colors.dangerBorder,
    backgroundColor: colors.dangerSoft,
  },
  errorText: { color: colors.dangerText },
}));
