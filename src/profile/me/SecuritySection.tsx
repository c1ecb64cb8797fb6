import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { getPaymentSecurityStatus } from '@/services/api/payments';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { NavBarIconButton } from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';
import { useDialog } from '@/ui/useDialog';

import { PageRow } from './PageRow';
import { RowIcon } from './RowIcon';
import { useBiometricUnlock } from './useBiometricUnlock';

/** Whether strong payments can be proved; no when nobody can tell. */
function useStrongAuthReady() {
  const loaded = useLoaded(
    (owner) =>
      getPaymentSecurityStatus(owner).then(
        ({ code, data }) => code === 0 && data?.strongAuthReady === true,
        () => false,
      ),
    [],
    { onFocus: true },
  );
  return loaded.phase === 'ready' && loaded.data;
}

export function SecuritySection() {
  const { t } = useTranslation();
  const strongAuthReady = useStrongAuthReady();
  return (
    <ThemedListGroup header={t('profile.sectionSecurity')}>
      <PageRow
        testID="profile-account-info"
        icon="manage-accounts"
        title={t('profile.accountInfo')}
        route="/account-info"
      />
      <PageRow
        testID="profile-payment-security"
        icon="security"
        title={t('profile.paymentSecurity')}
        subtitle={t(
          strongAuthReady ? 'profile.paymentSecurityReady' : 'profile.paymentSecurityNotReady',
        )}
        route="/payment-security"
      />
      <BiometricRow />
      <PageRow
        testID="profile-memberships"
        icon="card-membership"
        title={t('membershipOps.title')}
        route="/memberships"
      />
      <PageRow
        testID="profile-discard-history"
        icon="delete-outline"
        title={t('discard.entry')}
        route="/discard"
      />
    </ThemedListGroup>
  );
}

function BiometricRow() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { show, dialogProps } = useDialog();
  const unlock = useBiometricUnlock(t('profile.biometrics'));

  const explain = () => show(t('profile.biometricsInfoTitle'), t('profile.biometricsInfoMessage'));
  const unavailable = (
    <AppText preset="footnote" style={styles.unavailable}>
      {t('profile.biometricsUnavailable')}
    </AppText>
  );
  return (
    <>
      <ListRow
        testID="profile-biometric-row"
        leadingIcon={<RowIcon name="fingerprint" />}
        title={t('profile.biometrics')}
        titleTrailing={
          <View style={styles.info}>
            <NavBarIconButton
              accessibilityLabel={t('profile.biometricsInfoTitle')}
              onPress={explain}
            >
              <MaterialIcons aria-hidden name="help-outline" size={18} color={colors.textMuted} />
            </NavBarIconButton>
          </View>
        }
        accessory={
          unlock.isAvailable
            ? { kind: 'switch', value: unlock.isOn, onChange: unlock.toggle }
            : { kind: 'custom', node: unavailable }
        }
      />
      <AppDialog {...dialogProps} />
    </>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  info: { marginVertical: -12 }, // as high as a finger, without making the row higher
  unavailable: { maxWidth: '40%', textAlign: 'right', color: colors.textMuted },
}));
