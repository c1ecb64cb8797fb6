/*
 * Shows the address that the code went to, takes the code and finishes the registration with it.
 * It keeps no state: code, countdown and feedback come from the registration, and resending, going
 * back and changing the address are handed to it.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, TextButton } from '@/ui/Button';
import { useTheme } from '@/ui/theme';

import { CodeField } from '@/ui/form/CodeField';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { ResendLink } from '@/ui/form/ResendLink';
import { TavrinLogo } from '@/ui/TavrinLogo';
import type { StepProps } from './CreateStep';
import { FormHeader } from './FormHeader';

export function VerifyStep({ registration, actionRef, onFieldFocus }: StepProps) {
  const { t } = useTranslation();
  const { tag } = useTheme();
  const { draft, code, isBusy, feedback } = registration;
  // Counts characters and nothing more: five are too few, six will do unless a request is running.
  // The button is disabled by it, and the keyboard's submit key asks it separately, since that key
  // doesn't pass through the button.
  const canFinish = !isBusy && code.length === 6;
  // The header gets no title because the heading stands below the logo. The address is nested in
  // the sentence's own text, so it wraps and centres with it.
  return (
    <>
      <FormHeader isBusy={isBusy} onBack={registration.back} />
      <View style={{ alignItems: 'center', gap: 16 }}>
        <TavrinLogo width={88} />
        <AppText role="heading" preset="title2" style={{ textAlign: 'center' }}>
          {t('auth.checkInbox')}
        </AppText>
        <AppText style={{ alignSelf: 'stretch', textAlign: 'center' }}>
          {t('auth.verifyEmailCopy')}
          {'\n'}
          <AppText style={{ fontWeight: '700' }}>{draft.email}</AppText>
        </AppText>
        <ResendLink
          seconds={registration.resendSeconds}
          isBusy={isBusy}
          color={tag.info.text}
          onPress={registration.resend}
        />
      </View>
      <View testID="consumer-register-form-card" style={{ gap: 16 }}>
        <CodeField
          showsLabel
          value={code}
          isBusy={isBusy}
          onChangeText={registration.changeCode}
          onFocus={onFieldFocus}
          onSubmitEditing={() => canFinish && registration.finish()}
        />
        <FeedbackCard testID="consumer-register-feedback-card" feedback={feedback} />
        <View ref={actionRef} collapsable={false}>
          <PrimaryButton
            label={t('auth.continue')}
            disabled={!canFinish}
            onPress={registration.finish}
          />
        </View>
        <TextButton
          label={t('auth.changeEmail')}
          disabled={isBusy}
          onPress={registration.changeEmailAddress}
        />
      </View>
    </>
  );
}
