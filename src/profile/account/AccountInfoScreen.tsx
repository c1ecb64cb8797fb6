/*
 * Shows the signed-in account as this device has it stored, with rows leading to the pages for its
 * id, email and password, and buttons for switching and signing out below them. The stored user is
 * read here and handed on to CloseAccount, so that the rows and the closing card go by the same id
 * and loading phase. Signing out takes two steps: the button opens the dialog, and the dialog's
 * destructive answer starts the work.
 */
import { KeyboardAvoidingView, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import AppDialog from '@/ui/AppDialog';
import { SecondaryButton } from '@/ui/Button';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';
import { useDialog } from '@/ui/useDialog';

import { CloseAccount } from './CloseAccount';
import { useSignOut } from './useSignOut';
import { useStoredUser } from './useStoredUser';

/**
 * The rows don't wait for the user. As long as its phase isn't 'ready' the fields are undefined,
 * so a dash and the two "not set" texts stand there until the values come.
 */
export function AccountInfoScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const user = useStoredUser();
  const { show, dialogProps } = useDialog();
  const { isSigningOut, signOut } = useSignOut();

  // Cancelling carries no handler, so only the second answer reaches signOut. The button shows
  // isSigningOut until that has settled, whether it failed or not.
  const askToSignOut = () =>
    show(t('profile.signOutTitle'), t('profile.signOutConfirm'), [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t('profile.signOutTitle'), style: 'destructive', onPress: signOut },
    ]);

  // The bottom inset belongs to the scrolled content: an inset of 34 gives a padding of 58, and
  // the last card can be scrolled clear of the screen's edge. With 'handled', a button takes the
  // first tap even while the keyboard is up.
  return (
    <TitledPage material="chrome" title={t('profile.accountInfoTitle')}>
      <KeyboardAvoidingView behavior="padding" style={styles.page}>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingBottom: bottom + 24 }}
        >
          <ThemedListGroup>
            <ListRow
              title={t('profile.accountId')}
              accessory={{ kind: 'detail', value: user.accountId || '—' }}
              onPress={() => openRoute('/account-id')}
            />
            <ListRow
              title={t('profile.loginEmail')}
              accessory={{ kind: 'detail', value: user.email || t('profile.emailNotSet') }}
              onPress={() => openRoute('/change-email')}
            />
            <ListRow
              title={t('profile.loginPassword')}
              accessory={{
                kind: 'detail',
                value: t(user.hasPassword === true ? 'profile.passwordSet' : 'profile.notSet'),
              }}
              onPress={() => openRoute('/change-password')}
            />
          </ThemedListGroup>
          <View style={styles.buttons}>
            <SecondaryButton
              label={t('profile.switchAccount')}
              onPress={() => openRoute('/switch-account')}
            />
            <SecondaryButton
              testID="account-sign-out"
              label={t('profile.signOut')}
              loading={isSigningOut}
              onPress={askToSignOut}
            />
          </View>
          <CloseAccount user={user} />
        </ScrollView>
      </KeyboardAvoidingView>
      <AppDialog {...dialogProps} />
    </TitledPage>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  page: { flex: 1 },
  buttons: { marginVertical: spacing.xl, marginHorizontal: spacing.lg, gap: spacing.md },
}));
