/*
 * Draws the four steps of an email change that ask for something. Each takes what it shows and
 * calls from the `change` object, and keeps only the text being typed. The two steps that ask for
 * a code share `CodeForm`, and all four share the heading layout of `Step`. Moving on is not
 * decided here: a step hands over its input, and `change` switches to the next one when the
 * request succeeds.
 */
import { type PropsWithChildren, useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { CodeField } from '@/ui/form/CodeField';
import { EmailField } from '@/ui/form/EmailField';
import { ResendLink } from '@/ui/form/ResendLink';
import { SubmitButton } from '@/ui/form/SubmitButton';
import { useResendCountdown } from '@/ui/form/useResendCountdown';
import { themedStyles, useTheme } from '@/ui/theme';

import { type EmailChange, isWholeCode } from './useEmailChange';

type StepProps = { change: EmailChange };

function Step({ title, hint, children }: PropsWithChildren<{ title: string; hint: string }>) {
  const styles = useStyles();
  return (
    <>
      <View style={styles.words}>
        <AppText role="heading" preset="headline">
          {title}
        </AppText>
        <AppText preset="footnote" style={styles.muted}>
          {hint}
        </AppText>
      </View>
      {children}
    </>
  );
}

/**
 * `sendFirstCode` takes no arguments, so it can serve as the press handler directly. An account
 * without a stored address shows a text in its place.
 */
export function SendOldCodeStep({ change }: StepProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { currentEmail, isBusy, sendFirstCode } = change;
  return (
    <Step
      title={t('profile.changeEmailStepCurrent')}
      hint={t('profile.changeEmailSendToCurrentHint')}
    >
      <View style={styles.words}>
        <AppText preset="footnote" style={styles.muted}>
          {t('profile.changeEmailCurrentEmail')}
        </AppText>
        <AppText>{currentEmail || t('profile.emailNotSet')}</AppText>
      </View>
      <SubmitButton
        label={t(isBusy ? 'auth.sendingCode' : 'auth.sendCode')}
        isBusy={isBusy}
        onPress={sendFirstCode}
      />
    </Step>
  );
}

export function VerifyOldCodeStep({ change }: StepProps) {
  const { t } = useTranslation();
  // The hint needs a string, hence the empty default for a missing address.
  const { currentEmail: email = '', isBusy, resendOldCode, verifyOldCode } = change;
  return (
    <Step
      title={t('profile.changeEmailStepCurrent')}
      hint={t('profile.changeEmailCodeSentTo', { email })}
    >
      <CodeForm
        isBusy={isBusy}
        label={t(isBusy ? 'auth.verifyingCode' : 'common.next')}
        onResend={resendOldCode}
        onSubmit={verifyOldCode}
      />
    </Step>
  );
}

export function NewEmailStep({ change }: StepProps) {
  const { t } = useTranslation();
  // Lives only as long as this step. Whoever comes back from the confirm step finds the field
  // empty and types the address again.
  const [email, setEmail] = useState('');
  const { isBusy, submitNewEmail } = change;
  // Also called from the keyboard, where the disabled button can't hold it back; `submitNewEmail`
  // therefore checks for blank text itself.
  const submit = () => submitNewEmail(email);
  return (
    <Step title={t('profile.changeEmailStepNew')} hint={t('profile.changeEmailNewEmailHint')}>
      <EmailField
        autoFocus
        showsLabel
        spellCheck={false}
        label={t('profile.newEmailLabel')}
        placeholder={t('profile.newEmailPlaceholder')}
        value={email}
        isBusy={isBusy}
        onChangeText={setEmail}
        onSubmitEditing={submit}
      />
      <SubmitButton
        label={t('common.next')}
        isBusy={isBusy}
        disabled={email.trim() === ''}
        onPress={submit}
      />
    </Step>
  );
}

/**
 * Shows `newEmail` from `change`, the trimmed address for which the code was requested, not the
 * text of the former step.
 */
export function ConfirmStep({ change }: StepProps) {
  const { t } = useTranslation();
  const { newEmail: email, isBusy, resendNewCode, confirm } = change;
  return (
    <Step
      title={t('profile.changeEmailStepConfirm')}
      hint={t('profile.changeEmailCodeSentTo', { email })}
    >
      <CodeForm
        isBusy={isBusy}
        label={t(isBusy ? 'profile.changingEmail' : 'profile.changeEmailStepConfirm')}
        onResend={resendNewCode}
        onSubmit={confirm}
      />
    </Step>
  );
}

type CodeFormProps = {
  isBusy: boolean;
  label: string;
  /** Calls `onSent` once another code is on its way. */
  onResend: (onSent: () => void) => void;
  onSubmit: (code: string) => void;
};

/**
 * Keeps the typed code and the countdown for one step. The screen mounts each step separately, so
 * the code for the old address never turns up in the field for the new one.
 */
function CodeForm({ isBusy, label, onResend, onSubmit }: CodeFormProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  const [code, setCode] = useState('');
  // Starts at once because the step before has just had a code sent. It also starts anew when
  // somebody comes back to the step.
  const countdown = useResendCountdown({ startsAtOnce: true });
  // Enter on the keyboard gets here with an incomplete code too; `onSubmit` then answers with a
  // message instead of a request.
  const submit = () => onSubmit(code);
  // The resend link passes `countdown.start` on instead of calling it, so a resend that fails
  // doesn't make anybody wait for the next try.
  return (
    <>
      <CodeField
        showsLabel
        value={code}
        isBusy={isBusy}
        onChangeText={setCode}
        onSubmitEditing={submit}
      />
      <View style={styles.resend}>
        <ResendLink
          seconds={countdown.seconds}
          isBusy={isBusy}
          color={colors.accentText}
          onPress={() => onResend(countdown.start)}
        />
      </View>
      <SubmitButton label={label} isBusy={isBusy} disabled={!isWholeCode(code)} onPress={submit} />
    </>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  words: { gap: 4 },
  muted: { color: colors.textMuted },
  resend: { alignItems: 'flex-end' },
}));
