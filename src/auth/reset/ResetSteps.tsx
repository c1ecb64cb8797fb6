/*
 * Draws the three forms of the password reset inside a common frame of title, hint and fields. The
 * forms keep no input of their own: what is typed goes through change into the draft of the reset
 * hook and comes back as the field's value. Pressing the button and submitting from the keyboard
 * call the same action, so the checks belong in the hook and not in the button.
 */
import { type ReactNode, useRef } from 'react';
import { type TextInput, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { useTheme } from '@/ui/theme';

import { CodeField } from '@/ui/form/CodeField';
import { EmailField } from '@/ui/form/EmailField';
import { PasswordField } from '@/ui/form/PasswordField';
import { ResendLink } from '@/ui/form/ResendLink';
import { SubmitButton } from '@/ui/form/SubmitButton';
import type { PasswordReset } from './usePasswordReset';

/**
 * The complete result of the hook; each form takes from it what it needs.
 */
type StepProps = { reset: PasswordReset };

/**
 * Returns a fragment, so the heading block and the fields become direct children of the
 * surrounding card and get its gap between them.
 */
function Step({ title, hint, children }: { title: string; hint: string; children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <>
      <View style={{ gap: 4 }}>
        <AppText role="heading" preset="title3">
          {title}
        </AppText>
        <AppText preset="footnote" style={{ color: colors.textMuted }}>
          {hint}
        </AppText>
      </View>
      {children}
    </>
  );
}

/**
 * An empty address is turned down by sendCode with a message, so the button here stays enabled.
 */
export function EmailStep({ reset }: StepProps) {
  const { t } = useTranslation();
  const { draft, isBusy, change, sendCode } = reset;
  return (
    <Step title={t('auth.email')} hint={t('auth.resetEmailHint')}>
      <EmailField
        hasIcon={false}
        label={t('auth.email')}
        placeholder={t('auth.emailPlaceholder')}
        value={draft.email}
        isBusy={isBusy}
        onChangeText={(email) => change({ email })}
        onSubmitEditing={sendCode}
      />
      <SubmitButton
        label={t(isBusy ? 'auth.sendingCode' : 'auth.sendCode')}
        isBusy={isBusy}
        onPress={sendCode}
      />
    </Step>
  );
}

/**
 * The hint repeats the address from the draft, so a typing mistake can be noticed while waiting
 * for the code. The button needs six characters after trimming: five digits and a space leave it
 * disabled. The keyboard's submit key bypasses the button, which is why checkCode tests the same
 * length again; change both together.
 */
export function CodeStep({ reset }: StepProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { draft, isBusy, change, checkCode } = reset;
  return (
    <Step title={t('auth.verificationCode')} hint={draft.email}>
      <CodeField
        value={draft.code}
        isBusy={isBusy}
        onChangeText={(code) => change({ code })}
        onSubmitEditing={checkCode}
      />
      <View style={{ alignItems: 'flex-end' }}>
        <ResendLink
          seconds={reset.resendSeconds}
          isBusy={isBusy}
          color={colors.accentText}
          onPress={reset.resend}
        />
      </View>
      <SubmitButton
        label={t('common.next')}
        isBusy={isBusy}
        disabled={draft.code.trim().length < 6}
        onPress={checkCode}
      />
    </Step>
  );
}

/**
 * The hint states the password rules up front, with the same text that finish shows when they are
 * not met.
 */
export function PasswordStep({ reset }: StepProps) {
  const { t } = useTranslation();
  const { draft, isBusy, change, finish } = reset;
  // Lets the first field hand over to the confirmation, whose submit key then finishes the reset.
  const confirmationField = useRef<TextInput>(null);
  return (
    <Step title={t('auth.newPassword')} hint={t('auth.passwordRulesNotMet')}>
      <PasswordField
        autoFocus
        next={confirmationField}
        showsLabel
        hasIcon={false}
        label={t('auth.newPassword')}
        placeholder={t('auth.passwordPlaceholder')}
        autoComplete="new-password"
        value={draft.password}
        isBusy={isBusy}
        onChangeText={(password) => change({ password })}
      />
      <PasswordField
        ref={confirmationField}
        showsLabel
        hasIcon={false}
        label={t('auth.confirmNewPassword')}
        placeholder={t('auth.confirmPasswordPlaceholder')}
        autoComplete="new-password"
        value={draft.confirmation}
        isBusy={isBusy}
        onChangeText={(confirmation) => change({ confirmation })}
        onSubmitEditing={finish}
      />
      <SubmitButton
        label={t(isBusy ? 'auth.resettingPassword' : 'auth.resetPassword')}
        isBusy={isBusy}
        onPress={finish}
      />
    </Step>
  );
}
