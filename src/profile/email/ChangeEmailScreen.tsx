/*
 * Shows the page on which an account's email address is changed, one step at a time.
 * `useEmailChange` owns the step, the messages and the requests; this component picks the matching
 * step component and passes the whole `change` object down. The arrow and the back key share one
 * guarded handler. Once the change is done, signing out is the only button left.
 */
import { Stack } from 'expo-router';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useBackKey } from '@/platform/useBackKey';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { ArrowBackButton } from '@/ui/form/ArrowBackButton';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { FormPage } from '@/ui/form/FormPage';
import { StepStrip } from '@/ui/form/StepStrip';
import { themedStyles } from '@/ui/theme';

import { useSignOut } from '../account/useSignOut';
import { ConfirmStep, NewEmailStep, SendOldCodeStep, VerifyOldCodeStep } from './EmailSteps';
import { useEmailChange } from './useEmailChange';

const strip = [
  'profile.changeEmailStepCurrent',
  'profile.changeEmailStepNew',
  'profile.changeEmailStepConfirm',
] as const;
/**
 * Five steps share three places: sending and entering the old code both belong to the first. The
 * entry for `done` isn't drawn, as the strip is gone by then.
 */
const placeInStrip = { sendOldCode: 0, verifyOldCode: 0, newEmail: 1, confirm: 2, done: 2 };

/** Codes to both addresses prove that they belong to the same person. */
export function ChangeEmailScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const change = useEmailChange();
  const { isSigningOut, signOut } = useSignOut();
  const { step, feedback, isBusy } = change;
  const isDone = step === 'done';
  // The first step may be left while its request runs, because going back from there leaves the
  // page instead of changing the step. After `done`, `change.back` does nothing, so the back key
  // has no effect.
  const back = () => {
    // An answer on its way would lead on from a step that isn't shown any more.
    if (!isBusy || step === 'sendOldCode') change.back();
  };
  useBackKey(back);

  // The key on the feedback card gives each step a card of its own, so none is carried over from
  // the step before. The swipe back is switched off once the change is done, in line with `back`.
  return (
    <FormPage testID="consumer-change-email-screen" startsAtTop>
      <Stack.Screen options={{ gestureEnabled: !isDone }} />
      <View style={styles.header}>
        {!isDone && <ArrowBackButton onPress={back} />}
        <AppText role="heading" preset="title2">
          {t('profile.changeEmailTitle')}
        </AppText>
        <AppText preset="footnote" style={styles.muted}>
          {t(isDone ? 'profile.changeEmailSuccessTitle' : 'profile.changeEmailIntro')}
        </AppText>
      </View>
      {!isDone && (
        <StepStrip testID="change-email-steps" steps={strip} current={placeInStrip[step]} />
      )}
      <View style={styles.card}>
        <FeedbackCard key={step} testID="change-email-feedback" feedback={feedback} />
        {step === 'sendOldCode' && <SendOldCodeStep change={change} />}
        {step === 'verifyOldCode' && <VerifyOldCodeStep change={change} />}
        {step === 'newEmail' && <NewEmailStep change={change} />}
        {step === 'confirm' && <ConfirmStep change={change} />}
        {isDone && (
          <PrimaryButton label={t('auth.backToLogin')} loading={isSigningOut} onPress={signOut} />
        )}
      </View>
    </FormPage>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  header: { gap: spacing.sm },
  muted: { color: colors.textMuted },
  card: { ...card, padding: spacing.lg, gap: spacing.lg },
}));
