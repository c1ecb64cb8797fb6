/*
 * Lists the enrolled biometric credentials with a revoke button for each, and offers a row to
 * enrol this device when the caller allows it. It sends no requests itself: taps go out through
 * `onEnroll` and `onRevoke`, and progress comes back in through `isEnrolling` and `revokingId`.
 * Enrolling starts on the tap, while revoking first passes through a confirmation dialog.
 */
import { type TextKey, useTranslation } from '@/i18n';
import type { BiometricCredential } from '@/services/api/types';
import AppDialog from '@/ui/AppDialog';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { InlineButton } from '@/ui/form/InlineButton';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { NavBarIconButton } from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { useTheme } from '@/ui/theme';
import { useDialog } from '@/ui/useDialog';

type Props = {
  credentials: readonly BiometricCredential[];
  /**
   * False removes the enrol row altogether; `isEnrolling` only takes away its press handler and
   * shows a spinner, so a second tap can't start another enrolment.
   */
  canEnroll: boolean;
  isEnrolling: boolean;
  /**
   * The credential being revoked, or undefined when none is. Any value disables the revoke buttons
   * of all rows, but only the matching row changes its label, so one revocation runs at a time.
   */
  revokingId?: string;
  onEnroll: () => void;
  onRevoke: (credentialId: string) => void;
};

/**
 * Whatever isn't exactly 'ios' is named as Android.
 */
const platformName = ({ platform }: BiometricCredential): TextKey =>
  platform === 'ios' ? 'paymentSecurity.platformIOS' : 'paymentSecurity.platformAndroid';

/** The devices whose keys may sign for a payment, and the way to add this one. */
export function BiometricDevices({
  credentials,
  canEnroll,
  isEnrolling,
  revokingId,
  onEnroll,
  onRevoke,
}: Props) {
  const { t } = useTranslation();
  const { colors, spacing } = useTheme();
  // The help text and the revoke question share this one dialog.
  const { show, dialogProps } = useDialog();

  const explain = () =>
    show(t('paymentSecurity.biometricInfoTitle'), t('paymentSecurity.biometricInfoMessage'));

  // `device` is only the name shown in the question; the id alone decides what gets revoked.
  const askToRevoke = (credentialId: string, device: string) =>
    show(
      t('paymentSecurity.revokeConfirmTitle'),
      t('paymentSecurity.revokeConfirmMessage', { device }),
      [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('paymentSecurity.revoke'),
          style: 'destructive',
          // The only path to `onRevoke`: cancelling carries no handler, so the credential stays.
          onPress: () => onRevoke(credentialId),
        },
      ],
    );

  return (
    <>
      <ThemedListGroup
        header={t('paymentSecurity.biometricSectionTitle')}
        headerAction={
          <NavBarIconButton
            accessibilityLabel={t('paymentSecurity.biometricInfoTitle')}
            onPress={explain}
          >
            <MaterialIcons aria-hidden name="help-outline" size={20} color={colors.textMuted} />
          </NavBarIconButton>
        }
      >
        {canEnroll && (
          <ListRow
            testID="payment-security-biometric-enroll-row"
            leadingIcon={<AppIcon name="check-circle" color={colors.text} />}
            title={t(
              isEnrolling
                ? 'paymentSecurity.biometricEnrolling'
                : 'paymentSecurity.biometricEnrollRowLabel',
            )}
            accessory={
              isEnrolling ? { kind: 'custom', node: <Spinner color={colors.accent} /> } : undefined
            }
            onPress={isEnrolling ? undefined : onEnroll}
          />
        )}
        {credentials.map((credential) => {
          const { id, deviceLabel } = credential;
          // A labelled device shows its label with the platform beneath. Without a label the
          // platform moves up to the title and the subtitle is dropped, so it isn't shown twice.
          const platform = t(platformName(credential));
          return (
            <ListRow
              key={id}
              title={deviceLabel || platform}
              subtitle={deviceLabel ? platform : undefined}
              accessory={{
                kind: 'custom',
                node: (
                  <InlineButton
                    testID={`payment-security-revoke-${id}`}
                    label={t(
                      id === revokingId ? 'paymentSecurity.revoking' : 'paymentSecurity.revoke',
                    )}
                    disabled={revokingId !== undefined}
                    onPress={() => askToRevoke(id, deviceLabel || platform)}
                    textStyle={{ color: colors.dangerText }}
                  />
                ),
              }}
            />
          );
        })}
        {credentials.length === 0 && (
          <AppText preset="subhead" style={{ padding: spacing.lg, color: colors.textMuted }}>
            {t('paymentSecurity.biometricEmptyHint')}
          </AppText>
        )}
      </ThemedListGroup>
      <AppDialog {...dialogProps} />
    </>
  );
}
