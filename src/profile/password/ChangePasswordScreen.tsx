/*
 * Shows the account's id and login address above a form that changes the password, or sets a first
 * one where the account has none. The screen keeps no form state: usePasswordChange owns the
 * draft, the checks, the request and the dialog. Keystrokes go to the hook through change and come
 * back as draft, and both the button and the keyboard key of the last field call the same submit.
 */
import { useRef } from 'react';
import { KeyboardAvoidingView, ScrollView, type TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { PasswordField } from '@/ui/form/PasswordField';
import { SubmitButton } from '@/ui/form/SubmitButton';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { usePasswordChange } from './usePasswordChange';

/** Apple's hidden addresses, behind which it forwards the mail. */
const APPLE_RELAY = '@privaterelay.appleid.com';

/**
 * With keyboardShouldPersistTaps set to handled, a tap on the submit button counts while the
 * keyboard is open; by default the first tap would merely close the keyboard. The bottom padding
 * adds 24 to the inset of the device, so an inset of 34 gives 58 and the end of the form stays
 * clear of the screen's edge.
 */
export function ChangePasswordScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  // Picks nothing but the placeholder of the old password; the layout is the same either way.
  const isCrowded = useIsCrowded();
  const { bottom } = useSafeAreaInsets();
  // An undefined draft.old hides the field for the present password and shows a hint instead,
  // whereas an empty one is a field still to be filled. isBusy also covers the signing out after a
  // success, while isChanging covers the request alone and picks the words on the button.
  const { user, draft, change, isBusy, isChanging, feedback, submit, dialogProps } =
    usePasswordChange();
  // Each field gets the ref of the one below it as next, so the focus can move down the form. The
  // confirmation has no next and submits instead. Where the old field is not drawn, the chain
  // starts at the new one.
  const newField = useRef<TextInput>(null);
  const confirmationField = useRef<TextInput>(null);
  // Lower-cased first, because endsWith tells capitals apart and the stored address may contain
  // some. Without an address the result is undefined, which counts as false and leaves the footer
  // out.
  const isRelayed = user.email?.toLowerCase().endsWith(APPLE_RELAY);

  return (
    <TitledPage material="chrome" title={t('profile.changePasswordTitle')}>
      <KeyboardAvoidingView behavior="padding" style={styles.page}>
        <ScrollView
          testID="consumer-change-password-screen"
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingBottom: bottom + 24 }}
        >
          <ThemedListGroup
            header={t('profile.accountBasicInfo')}
            footer={isRelayed ? t('profile.appleRelayEmailHint') : undefined}
          >
            <ListRow title={t('profile.accountId')} accessory={value(user.accountId || '—')} />
            <ListRow
              title={t('profile.loginEmail')}
              accessory={value(user.email || t('profile.emailNotSet'))}
            />
          </ThemedListGroup>
          <View style={styles.form}>
            <FeedbackCard testID="consumer-change-password-feedback" feedback={feedback} />
            <AppText role="heading" preset="headline">
              {t('profile.changePasswordTitle')}
            </AppText>
            {draft.old === undefined ? (
              <AppText preset="footnote">{t('profile.setPasswordHint')}</AppText>
            ) : (
              <PasswordField
                testID="consumer-change-password-old-input"
                showsLabel
                hasIcon={false}
                next={newField}
                label={t('profile.oldPassword')}
                placeholder={t(
                  isCrowded ? 'auth.passwordPlaceholder' : 'profile.oldPasswordPlaceholder',
                )}
                autoComplete="current-password"
                isBusy={isBusy}
                value={draft.old}
                onChangeText={(old) => change({ old })}
              />
            )}
            <PasswordField
              testID="consumer-change-password-new-input"
              ref={newField}
              showsLabel
              hasIcon={false}
              next={confirmationField}
              label={t('auth.newPassword')}
              placeholder={t('auth.passwordPlaceholder')}
              autoComplete="new-password"
              isBusy={isBusy}
              value={draft.next}
              onChangeText={(next) => change({ next })}
            />
            <PasswordField
              testID="consumer-change-password-confirm-input"
              ref={confirmationField}
              showsLabel
              hasIcon={false}
              label={t('auth.confirmNewPassword')}
              placeholder={t('auth.confirmPasswordPlaceholder')}
              autoComplete="new-password"
              isBusy={isBusy}
              value={draft.confirmation}
              onChangeText={(confirmation) => change({ confirmation })}
              onSubmitEditing={submit}
            />
            <AppText preset="caption" style={styles.rules}>
              {t('auth.passwordRulesNotMet')}
            </AppText>
          </View>
          <View style={styles.submit}>
            <SubmitButton
              testID="consumer-change-password-submit"
              label={t(isChanging ? 'profile.changingPassword' : 'profile.changePassword')}
              isBusy={isBusy}
              onPress={submit}
            />
          </View>
        </ScrollView>
      </KeyboardAvoidingView>
      <AppDialog {...dialogProps} />
    </TitledPage>
  );
}

/**
 * Wraps a text as the detail accessory of a ListRow. Without as const, kind would widen to string
 * and no longer select one kind of accessory. The callers choose their fallback with ||, so an
 * empty text is replaced just like a missing one.
 */
const value = (text: string) => ({ kind: 'detail' as const, value: text });

/**
 * The shared card style is spread first, so the margins, padding and gap given here win over its
 * own.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  page: { flex: 1 },
  form: {
    ...card,
    marginTop: spacing.xl,
    marginHorizontal: spacing.lg,
    padding: spacing.lg,
    gap: spacing.lg,
  },
  rules: { color: colors.textMuted },
  submit: { margin: spacing.lg },
}));
