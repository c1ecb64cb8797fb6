/*
 * Lists the security rows of the profile: rows that open a page, and among them one switch for the
 * biometric lock. A single call of useProfileSecurity feeds both the subtitle of the payment row
 * and the switch. The subtitle tells three states apart, unknown, ready and not ready, while the
 * switch gives way to a short text where biometrics cannot be used.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { NavBarIconButton } from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';
import { useDialog } from '@/ui/useDialog';

import { PageRow } from './PageRow';
import { RowIcon } from './RowIcon';
import { useProfileSecurity } from './useProfileSecurity';

export function SecuritySection() {
  const { t } = useTranslation();
  // The translated word is handed on to authenticate as its prompt text, which happens just when
  // the switch is turned on.
  const security = useProfileSecurity(t('profile.biometrics'));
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
        subtitle={
          security.strongAuthReady === undefined
            ? ' ' // keeps its line, as the rows below would jump
            : t(
                security.strongAuthReady
                  ? 'profile.paymentSecurityReady'
                  : 'profile.paymentSecurityNotReady',
              )
        }
        route="/payment-security"
      />
      <BiometricRow {...security} />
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

/**
 * Derived from what the hook returns, so renaming a field there fails type checking here. The
 * spread above still passes strongAuthReady along, which the row ignores.
 */
type UnlockProps = Omit<ReturnType<typeof useProfileSecurity>, 'strongAuthReady'>;

/**
 * The switch shows biometricOn, which the hook changes after the new setting has been stored, so a
 * prompt that is not passed leaves the value as it was. While the hook is still loading,
 * biometricAvailable is false and the row shows the text instead of the switch.
 */
function BiometricRow({ biometricAvailable, biometricOn, handleBiometricToggle }: UnlockProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { show, dialogProps } = useDialog();

  // The words reach the screen through dialogProps, so the AppDialog beside the row has to stay
  // rendered for this to show anything.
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
          biometricAvailable
            ? { kind: 'switch', value: biometricOn, onChange: handleBiometricToggle }
            : { kind: 'custom', node: unavailable }
        }
      />
      <AppDialog {...dialogProps} />
    </>
  );
}

/**
 * A margin of -12 above and below takes 24 off the height that the layout counts: a button 44 high
 * would claim 20. The 40% limit makes a long translation wrap instead of pushing the title aside.
 */
const useStyles = themedStyles(({ colors }) => ({
  info: { marginVertical: -12 }, // as high as a finger, without making the row higher
  unavailable: { maxWidth: '40%', textAlign: 'right', color: colors.textMuted },
}));
