/*
 * Draws the first step of registration: the e-mail, a new password, its repetition and the social
 * buttons. Draft, errors and feedback live in the registration that is passed in, and an edit goes
 * back through `change` with just the altered field. The state kept here serves the layout and the
 * environment of the social buttons. The submit key on the last field and the button both call
 * `continueToCode`.
 */
import { type RefObject, useRef, useState } from 'react';
import { Pressable, type TextInput, View } from 'react-native';

import { getCurrentServerEnv } from '@/environment';
import { useTranslation } from '@/i18n';
import { isValidEmail } from '@/services/api/isValidEmail';
import AppIcon from '@/ui/AppIcon';
import { useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { EmailField } from '@/ui/form/EmailField';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { TermsLine } from '../legalPages';
import { PasswordField } from '@/ui/form/PasswordField';
import { SubmitButton } from '@/ui/form/SubmitButton';
import SocialLoginButtons from '../social/SocialLoginButtons';
import { TavrinLogo } from '@/ui/TavrinLogo';
import { FormHeader } from './FormHeader';
import type { Registration } from './useRegistration';

/**
 * What both steps accept, so that RegisterScreen can put one in the place of the other.
 */
export type StepProps = {
  registration: Registration;
  /**
   * Belongs on the view around the step's main button, which must stay uncollapsed for the ref to
   * reach a native view.
   */
  actionRef: RefObject<View | null>;
  /**
   * To be called by the step's fields when they gain focus.
   */
  onFieldFocus: () => void;
};

export function CreateStep({ registration, actionRef, onFieldFocus }: StepProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  // Fixed at mount, so the social buttons don't change environment under an open form.
  const [environmentKey] = useState(getCurrentServerEnv);
  const { draft, errors, isBusy, feedback, change } = registration;
  // The refs chain the fields: the e-mail field leads on to the password, the password to its
  // confirmation.
  const passwordField = useRef<TextInput>(null);
  const confirmationField = useRef<TextInput>(null);
  // The feedback that was there at mount, perhaps from before the step changed. It must not count
  // as a new answer, or the logo would be missing from the start.
  const [formerFeedback] = useState(feedback);
  // Stays true until unmount, so the logo doesn't jump back in when the feedback goes away.
  const [hasAnswer, setHasAnswer] = useState(false);
  // Setting state while rendering makes React render again at once, before the old layout is
  // shown. The check of `hasAnswer` keeps this from looping. Feedback is compared by identity, so
  // if it is an object, a new one with the same words counts as new.
  if (feedback && feedback !== formerFeedback && !hasAnswer) setHasAnswer(true);
  // Two empty fields are equal too, but must not earn the tick.
  const isConfirmed = draft.confirmation !== '' && draft.confirmation === draft.password;
  // One element for two places: a valid address and a matching confirmation.
  const good = <AppIcon name="check-circle" color={colors.success} />;

  // The address gets its tick as soon as it is valid, but the red cross waits for `errors.email`,
  // so a half-typed address shows neither. The clear button exists just while there is a
  // confirmation to clear, and takes the danger colour on an error. The submit button isn't
  // disabled for incomplete input; a press hands the draft to `continueToCode` as it stands.
  return (
    <>
      <FormHeader title={t('auth.createNewAccount')} isBusy={isBusy} onBack={registration.back} />
      {/* The server's answer takes the logo's room, so that the button stays under the finger. */}
      <View style={{ alignItems: 'center', height: hasAnswer ? 6 : undefined }}>
        {!hasAnswer && <TavrinLogo width={88} />}
      </View>
      <View testID="consumer-register-form-card" style={{ gap: 16 }}>
        <EmailField
          showsLabel
          label={t('auth.enterYourEmail')}
          placeholder={t('auth.emailPlaceholder')}
          value={draft.email}
          isBusy={isBusy}
          next={passwordField}
          keepsErrorLine
          error={errors.email ? t('auth.emailInvalid') : undefined}
          trailing={
            isValidEmail(draft.email) ? (
              good
            ) : errors.email ? (
              <AppIcon name="close-circle" color={colors.danger} />
            ) : null
          }
          onChangeText={(email) => change({ email })}
          onFocus={onFieldFocus}
        />
        <PasswordField
          ref={passwordField}
          next={confirmationField}
          showsLabel
          label={t('auth.createPassword')}
          placeholder={t('auth.passwordPlaceholder')}
          autoComplete="new-password"
          value={draft.password}
          isBusy={isBusy}
          hint={t('auth.passwordRulesNotMet')}
          hasError={errors.password}
          onChangeText={(password) => change({ password })}
          onFocus={onFieldFocus}
        />
        <PasswordField
          ref={confirmationField}
          showsLabel
          label={t('auth.confirmYourPassword')}
          placeholder={t('auth.confirmPasswordPlaceholder')}
          autoComplete="new-password"
          value={draft.confirmation}
          isBusy={isBusy}
          keepsErrorLine
          error={errors.confirmation ? t('auth.passwordMismatch') : undefined}
          beforeToggle={
            draft.confirmation !== '' && (
              <Pressable
                testID="register-confirm-clear"
                role="button"
                aria-label={t('common.clear')}
                onPress={() => change({ confirmation: '' })}
                style={{ ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' }}
              >
                <AppIcon
                  name="close-circle"
                  color={errors.confirmation ? colors.danger : colors.textMuted}
                />
              </Pressable>
            )
          }
          trailing={isConfirmed ? good : undefined}
          onChangeText={(confirmation) => change({ confirmation })}
          onFocus={onFieldFocus}
          onSubmitEditing={registration.continueToCode}
        />
        <FeedbackCard testID="consumer-register-feedback-card" feedback={feedback} />
        <View ref={actionRef} collapsable={false}>
          <SubmitButton
            label={t(isBusy ? 'auth.sendingCode' : 'auth.continueArrow')}
            isBusy={isBusy}
            onPress={registration.continueToCode}
          />
        </View>
        <TermsLine start="auth.registerTermsAgree" />
      </View>
      <SocialLoginButtons environmentKey={environmentKey} isHidden={isBusy} />
    </>
  );
}
