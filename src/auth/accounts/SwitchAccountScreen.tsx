/*
 * Lists the saved accounts as one radio group, with a row for adding another and a footer that
 * confirms the switch. The hook useSavedAccounts holds the state and does the work; this screen
 * only renders its phases and passes on presses. Picking a row merely selects it, and the switch
 * starts with the footer's button.
 */
import { useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { goBack, openRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { PrimaryButton } from '@/ui/Button';
import { LoadingPage } from '@/ui/LoadingPage';
import { themedStyles, useTheme } from '@/ui/theme';

import { ArrowBackButton } from '@/ui/form/ArrowBackButton';
import { FormError } from '@/ui/form/FormError';
import { TitledPage } from '@/ui/TitledPage';
import { AccountRow, ActionRow } from './AccountRow';
import { useSavedAccounts } from './useSavedAccounts';

/** The accounts kept on this device; another one can take over without a password. */
export function SwitchAccountScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The footer lies outside the scroll view, so it pads itself above the bottom edge: an inset of
  // 34 gives 50.
  const { bottom } = useSafeAreaInsets();
  // An error appears below the last row, perhaps out of sight. Once it has made the content
  // taller, the list scrolls to its end; without an error, a change of size leaves the position
  // alone.
  const scroll = useRef<ScrollView>(null);
  // canSwitch is false while a switch is under way and while the current account is still the
  // selected one, so the footer's button starts out disabled.
  const { list, currentId, selectedId, select, isSwitching, canSwitch, error, switchAccount } =
    useSavedAccounts();

  return (
    <TitledPage
      material="chrome"
      title={t('profile.switchAccountTitle')}
      leading={<ArrowBackButton onPress={goBack} />}
    >
      {list.phase === 'loading' ? (
        <LoadingPage />
      ) : (
        <ScrollView
          ref={scroll}
          contentContainerStyle={styles.list}
          onContentSizeChange={() => error && scroll.current?.scrollToEnd()}
        >
          <View role="radiogroup" aria-label={t('profile.switchAccountTitle')} style={styles.rows}>
            {list.accounts.map((account) => (
              <AccountRow
                key={account.publicId}
                account={account}
                isCurrent={account.publicId === currentId}
                isSelected={account.publicId === selectedId}
                onSelect={select}
              />
            ))}
          </View>
          <ActionRow
            icon={<AppIcon name="person-add" color={colors.accentText} />}
            label={t('profile.addAccount')}
            onPress={() => openRoute('/login', { mode: 'addAccount' })}
          />
          {error && <FormError text={t(error)} />}
        </ScrollView>
      )}
      <View style={[styles.footer, { paddingBottom: bottom + 16 }]}>
        <PrimaryButton
          label={t(isSwitching ? 'profile.switchingAccount' : 'profile.confirmSwitchAccount')}
          loading={isSwitching}
          disabled={!canSwitch}
          onPress={switchAccount}
        />
        <PrimaryButton label={t('auth.createAccount')} onPress={() => openRoute('/register')} />
      </View>
    </TitledPage>
  );
}

/**
 * The rows' gap equals the list's, so the accounts and the action row below them look evenly
 * spaced.
 */
const useStyles = themedStyles(({ spacing }) => ({
  list: { padding: spacing.lg, gap: spacing.md },
  rows: { gap: spacing.md },
  footer: { paddingHorizontal: spacing.lg, paddingTop: spacing.md, gap: spacing.md },
}));
