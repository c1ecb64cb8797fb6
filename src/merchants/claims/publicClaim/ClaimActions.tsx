/*
 * Turns the campaign, the state of the claim hook and the current time into messages and at most
 * one button for the next step. It holds no state: a tap calls the hook, and its new state comes
 * back as props. A confirmed claim replaces the notice of unavailability with the success box and
 * the way to the wallet.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { PublicClaimCampaign } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { FormError } from '@/ui/form/FormError';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { publicClaimUnavailableReason } from '../publicClaimUnavailableReason';
import { claimButtonText, phaseTexts, problemTexts } from './claimRules';
import type { usePublicClaim } from './usePublicClaim';

type Props = {
  campaign: PublicClaimCampaign;
  /**
   * Typed from the hook itself, so a change of what it returns shows up here when types are
   * checked.
   */
  claim: ReturnType<typeof usePublicClaim>;
  nowMs: number;
};

/** How far the claim has come, and what to do next. */
export function ClaimActions({ campaign, claim, nowMs }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { progress, isSubmitting } = claim;
  const isConfirmed = progress?.phase === 'CONFIRMED';
  // Worked out from the `nowMs` passed in, like the button's text, so that both judge the campaign
  // by the same moment.
  const reason = publicClaimUnavailableReason(campaign, nowMs);
  // Undefined progress isn't known yet. Offering the button then, after a failed read or to
  // somebody signed out, would invite a claim whose state nobody knows.
  const mayClaim = progress !== undefined && !claim.hasReadFailed && !claim.isSignedOut;
  const buttonText = mayClaim ? claimButtonText(campaign, progress, nowMs) : undefined;

  // The reason is hidden after confirmation, since a campaign that has run out no longer matters
  // to somebody who has the card. While submitting, the spinner takes the button's place, so it
  // can't be tapped twice. Problems stay beside the button, which remains if `claimButtonText`
  // still gives a text.
  return (
    <>
      {reason && !isConfirmed && (
        <View testID="public-claim-status" style={styles.status}>
          <AppText style={styles.centred}>{t(`publicClaim.${reason}`)}</AppText>
        </View>
      )}
      {progress && (
        <View aria-live="polite" style={isConfirmed && styles.success}>
          {isConfirmed && <AppIcon name="check-circle" size={28} color={colors.success} />}
          <AppText testID="public-claim-phase" style={styles.centred}>
            {t(phaseTexts[progress.phase])}
          </AppText>
          {isConfirmed && (
            <AppText preset="headline" style={styles.centred}>
              {t('publicClaim.savedToWallet', { token: campaign.tokenName })}
            </AppText>
          )}
        </View>
      )}
      {claim.isSignedOut && <AppText style={styles.centred}>{t('publicClaim.signIn')}</AppText>}
      {claim.hasReadFailed && <FormError text={t('publicClaim.progressError')} />}
      {claim.problem && <FormError text={t(problemTexts[claim.problem])} />}
      {isConfirmed && (
        <PrimaryButton
          testID="public-claim-wallet"
          label={t('publicClaim.viewWallet')}
          onPress={claim.openWallet}
        />
      )}
      {buttonText && !isSubmitting && (
        <PrimaryButton
          isFinal
          testID="public-claim-confirm"
          label={t(buttonText)}
          onPress={() => void claim.claim()}
        />
      )}
      {isSubmitting && (
        <View style={styles.submitting}>
          <Spinner testID="public-claim-submitting" color={colors.accent} />
        </View>
      )}
    </>
  );
}

/**
 * The status box is a muted notice, while the success box has a border and its own colours, so the
 * two can't be mistaken for each other.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  status: { padding: spacing.lg, borderRadius: radius.lg, backgroundColor: colors.surfaceMuted },
  success: {
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.xl,
    borderWidth: 1,
    borderColor: colors.successBorder,
    borderRadius: radius.lg,
    backgroundColor: colors.successSoft,
  },
  centred: { textAlign: 'center' },
  submitting: { minHeight: 52, justifyContent: 'center' }, // as high as the button that it replaces
}));
