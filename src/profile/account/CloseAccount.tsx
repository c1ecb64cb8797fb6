/*
 * Renders a card that folds open to a password field and closes the account once a dialog has been
 * confirmed. The typed password is state of this component, while the request, its busy flag, its
 * error and the knowledge that the account is closed come from useAccountClosure. Control runs
 * from the header to the field, on to the dialog, and from its destructive answer to
 * closure.close.
 */
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { PasswordField } from '@/ui/form/PasswordField';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { themedStyles, useTheme } from '@/ui/theme';
import { useDialog } from '@/ui/useDialog';

import { useAccountClosure } from './useAccountClosure';
import type { StoredUser } from './useStoredUser';

/** Closes the account for good, on the server as well. Folded up until somebody looks for it. */
export function CloseAccount({ user }: { user: StoredUser }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { accountId, phase } = user;
  // undefined, as before the user is read, counts as no password and keeps the field and the
  // button blocked. The note about a missing password also asks for the phase 'ready', or it would
  // flash up during loading.
  const hasPassword = user.hasPassword === true;
  const closure = useAccountClosure(user);
  // undefined means that the header hasn't been tapped yet, and only then does the card follow
  // closure.isClosed. Afterwards the person's choice wins: a stored false is kept by ??, even when
  // the account is closed.
  const [isChosenOpen, setOpen] = useState<boolean>();
  const isOpen = isChosenOpen ?? closure.isClosed; // then it has something to say
  const [password, setPassword] = useState('');
  const { show, hide, dialogProps } = useDialog();

  function toggle() {
    // Negates what is shown and not what is stored: on a card that opened by itself the stored
    // value is undefined, whose negation is true, and the first tap would seem to do nothing.
    setOpen(!isOpen);
    setPassword('');
    closure.forgetError();
  }
  // The handler in the dialog keeps the password of the render in which the dialog was opened, so
  // emptying the field doesn't change what is sent.
  const review = () =>
    show(
      t('profile.closeAccountConfirmTitle'),
      t('profile.closeAccountConfirmMessage', { account: accountId }),
      [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('profile.deleteAccountBtn'),
          style: 'destructive',
          onPress: () => closure.close(password), // as typed: the field is empty by then
        },
      ],
    );
  // The id is empty while the user is loading, which blocks the button too. The password isn't
  // trimmed: one made of spaces counts as typed and is sent unchanged.
  const canReview = accountId !== '' && hasPassword && password !== '' && !closure.isClosed;

  return (
    <View style={styles.card}>
      <Pressable
        testID="account-danger-toggle"
        role="button"
        aria-expanded={isOpen}
        onPress={toggle}
        style={styles.header}
      >
        <AppText preset="headline" style={styles.danger}>
          {t('profile.closeAccountDangerTitle')}
        </AppText>
        <MaterialIcons
          aria-hidden
          name={isOpen ? 'keyboard-arrow-up' : 'keyboard-arrow-down'}
          size={24}
          color={colors.dangerText}
        />
      </Pressable>
      {isOpen && (
        <View style={styles.body}>
          <AppText preset="footnote">{t('profile.closeAccountWarning')}</AppText>
          {phase === 'ready' && !hasPassword && !closure.isClosed && (
            <AppText preset="footnote" style={styles.danger}>
              {t('profile.closeAccountNoPassword')}
            </AppText>
          )}
          <PasswordField
            testID="account-close-password"
            showsLabel
            label={t('profile.closeAccountPassword')}
            placeholder={t('profile.closeAccountPasswordPlaceholder')}
            autoComplete="current-password"
            isBusy={closure.isBusy || !hasPassword}
            value={password}
            onChangeText={(typed) => {
              setPassword(typed);
              // Drops the error of the last attempt at the first changed character. The message
              // about a closed account that is still on this device stays, since useAccountClosure
              // derives it from isClosed.
              closure.forgetError();
            }}
          />
          {closure.error && (
            <AppText
              testID="account-close-error"
              role="alert"
              aria-live="polite"
              preset="footnote"
              style={styles.danger}
            >
              {t(closure.error)}
            </AppText>
          )}
          <Button
            testID="account-close-review"
            variant="danger"
            label={t('profile.closeAccountReview')}
            loading={closure.isBusy}
            disabled={!canReview}
            onPress={review}
          />
        </View>
      )}
      <AppDialog
        {...dialogProps}
        onRequestClose={() => {
          // This handler stands after the spread and so replaces one from dialogProps, which is
          // why it has to call hide itself. With the password emptied, another attempt needs it
          // typed again.
          setPassword('');
          hide();
        }}
      />
    </View>
  );
}

/**
 * The shared card is spread first, so that the border colour given here wins over its own.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: { ...card, marginHorizontal: spacing.lg, borderColor: colors.dangerBorder },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 64,
    paddingHorizontal: spacing.lg,
  },
  danger: { flexShrink: 1, color: colors.dangerText },
  body: { padding: spacing.lg, paddingTop: 0, gap: spacing.lg },
}));
