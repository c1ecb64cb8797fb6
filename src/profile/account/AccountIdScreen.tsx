/*
 * Shows the stored account identifier and lets the user erase the account from this device.
 * Progress lives in the `accountErasure` store and not in the component: `erase` writes it, and
 * the screen subscribes and draws what fits. The path leads from the danger button through a
 * confirming dialog to `erase`. Then "done" swaps the button for the ways to registering and
 * login, while "failed" opens an error dialog, and closing that returns to "none".
 */
import { useSyncExternalStore } from 'react';
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack, openRoute, replaceRoute } from '@/platform/navigation';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import Button, { PrimaryButton, TextButton } from '@/ui/Button';
import NavBar from '@/ui/NavBar';
import { TavrinLogo } from '@/ui/TavrinLogo';
import { themedStyles } from '@/ui/theme';
import { useDialog } from '@/ui/useDialog';

import { accountErasure } from '../public/accountErasure';
import { eraseFromDevice } from './signOut';
import { useStoredUser } from './useStoredUser';

async function erase() {
  // Set before the wait, so the button shows as loading from the start.
  accountErasure.set('running');
  // A rejection becomes the outcome "failed", which is why the dialog's button can drop the
  // promise with `void`. A false answer leads back to "none": the button is ready again and no
  // error shows.
  const outcome = await eraseFromDevice().then(
    (isErased) => (isErased ? 'done' : 'none'),
    () => 'failed' as const,
  );
  // Reaches the store even if the screen has been left in the meantime.
  accountErasure.set(outcome);
}

/** The identifier in large. Erasing concerns this device alone: the account itself stays open. */
export function AccountIdScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { accountId } = useStoredUser();
  const erasure = useSyncExternalStore(accountErasure.subscribe, accountErasure.getSnapshot);
  const { show, dialogProps } = useDialog();

  // Only asks; nothing is erased until the destructive button is pressed.
  const askToErase = () =>
    show(t('profile.deleteConfirmTitle', { id: accountId }), t('profile.deleteConfirmMessage'), [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t('profile.confirmDelete'), style: 'destructive', onPress: () => void erase() },
    ]);

  // After "done" the bar gets no back handler, which leaves the two buttons as the screen's own
  // ways on. Both dialogs stand outside the scroll view and outside the choice by state, so a
  // change of state doesn't unmount them.
  return (
    <View style={styles.page}>
      <NavBar title={t('profile.accountId')} onBack={erasure === 'done' ? undefined : goBack} />
      <ScrollView contentContainerStyle={styles.content}>
        <TavrinLogo width={64} />
        <AppText preset="title1" style={styles.id}>
          {accountId || '—'}
        </AppText>
        {erasure === 'done' ? (
          <>
            <AppText role="status" aria-live="polite" preset="headline">
              {t('profile.accountDeletedLabel')}
            </AppText>
            <PrimaryButton
              label={t('profile.registerNewAccount')}
              onPress={() => openRoute('/register')}
            />
            <TextButton label={t('profile.backToLogin')} onPress={() => replaceRoute('/login')} />
          </>
        ) : (
          <>
            <AppText preset="footnote" style={styles.caption}>
              {t('profile.accountIdCaption')}
            </AppText>
            <Button
              variant="danger"
              label={t('profile.deleteCurrentAccount')}
              loading={erasure === 'running'}
              onPress={askToErase}
            />
          </>
        )}
      </ScrollView>
      <AppDialog {...dialogProps} />
      <AppDialog
        visible={erasure === 'failed'}
        title={t('common.error')}
        message={t('common.pleaseTryLater')}
        onRequestClose={() => accountErasure.set('none')}
      />
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1 },
  content: { alignItems: 'center', padding: spacing._2xl, gap: spacing.lg },
  id: { fontWeight: '700', textAlign: 'center' },
  caption: { marginBottom: spacing.lg, color: colors.textMuted, textAlign: 'center' },
}));
