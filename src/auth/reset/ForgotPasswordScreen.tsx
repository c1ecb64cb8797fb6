/*
 * Lays out the password reset page around the state of usePasswordReset: a header with the back
 * button, a strip showing the progress, and a card with feedback and the form of the current step.
 * The hook's step number picks the form, and the whole hook result is handed to it, so the three
 * forms share one draft and one busy state.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { ArrowBackButton } from '@/ui/form/ArrowBackButton';
import { FormPage } from '@/ui/form/FormPage';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { StepStrip } from '@/ui/form/StepStrip';
import { TavrinLogo } from '@/ui/TavrinLogo';
import { CodeStep, EmailStep, PasswordStep } from './ResetSteps';
import { RESET_STEPS, usePasswordReset } from './usePasswordReset';

/**
 * Indexed by reset.step, so the order must match RESET_STEPS: 0 asks for the address, 1 for the
 * code, 2 for the password.
 */
const steps = [EmailStep, CodeStep, PasswordStep];

export function ForgotPasswordScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const reset = usePasswordReset();
  // A number outside the list falls back to the first form instead of rendering undefined, which
  // React would reject.
  const Step = steps[reset.step] ?? EmailStep;
  const isFirstStep = reset.step === 0;

  // Keying the feedback card by step makes React mount a new one when the step changes, so no
  // inner state carries over.
  return (
    <FormPage testID="consumer-forgot-screen" startsAtTop>
      <View testID="consumer-forgot-hero" style={styles.hero}>
        <ArrowBackButton hasFrame disabled={reset.isBusy} onPress={reset.back} />
        {/* Later steps have more to show, and small phones no room for all of it. */}
        {isFirstStep && (
          <>
            <TavrinLogo width={88} />
            <AppText preset="caption" style={styles.kicker}>
              {t('auth.forgotPassword')}
            </AppText>
          </>
        )}
        <AppText role="heading" preset={isFirstStep ? 'title1' : 'title3'} style={styles.centred}>
          {t('auth.resetPassword')}
        </AppText>
        {isFirstStep && (
          <AppText preset="footnote" style={[styles.centred, styles.muted]}>
            {RESET_STEPS.map((label) => t(label)).join(' · ')}
          </AppText>
        )}
      </View>
      <StepStrip testID="consumer-forgot-step-strip" steps={RESET_STEPS} current={reset.step} />
      <View testID="consumer-forgot-form-card" style={styles.card}>
        <FeedbackCard
          key={reset.step}
          testID="consumer-forgot-feedback-card"
          feedback={reset.feedback}
        />
        <Step reset={reset} />
      </View>
    </FormPage>
  );
}

const useStyles = themedStyles(({ colors, spacing, tag }) => ({
  hero: { alignItems: 'center', gap: spacing.sm },
  kicker: { color: tag.warning.text, fontWeight: '700', textTransform: 'uppercase' },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  card: { gap: spacing.lg },
}));
