import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { AppText } from '@/ui/AppText';
import NavBar from '@/ui/NavBar';
import { OutcomePage } from '@/ui/OutcomePage';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { AccountActionRequest } from './AccountActionRequest';
import { type ScannedCode, useAccountAction } from './useAccountAction';

/** Asks the account's holder about a change that was started on the merchants' web console. */
export function AccountActionConfirmScreen() {
  const { t } = useTranslation();
  const { sessionId, scanSecret } = useTextParameters<'/account-action-confirm'>();
  if (!sessionId || !scanSecret) {
    return (
      <Page onBack={goBack}>
        <Failure message={t('accountAction.errorInvalidQR')} onDone={goBack} />
      </Page>
    );
  }
  // A link can bring another code to the open page, which then begins anew.
  const key = JSON.stringify([sessionId, scanSecret]);
  return <Confirmation key={key} sessionId={sessionId} scanSecret={scanSecret} />;
}

function Confirmation(code: ScannedCode) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const action = useAccountAction(code);
  const { session, scanError, isApproved, endsSession, leave, back } = action;

  return (
    <Page onBack={back}>
      {scanError !== undefined && <Failure message={scanError} onDone={leave} />}
      {!session && scanError === undefined && (
        <View aria-busy style={styles.middle}>
          <Spinner aria-hidden size="large" color={colors.accent} />
          <AppText style={styles.message}>{t('common.loading')}</AppText>
        </View>
      )}
      {session && !isApproved && <AccountActionRequest session={session} action={action} />}
      {isApproved && (
        <OutcomePage
          isGood
          title={t('accountAction.approvedTitle')}
          message={t(
            endsSession ? 'accountAction.approvedHint' : 'accountAction.bindingApprovedHint',
          )}
          label={t(endsSession ? 'accountAction.signOutNow' : 'common.done')}
          isBusy={action.isSigningOut}
          onPress={back}
        />
      )}
    </Page>
  );
}

function Page({ onBack, children }: PropsWithChildren<{ onBack: () => void }>) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.page}>
      <NavBar material="chrome" title={t('accountAction.title')} onBack={onBack} />
      {children}
    </View>
  );
}

function Failure({ message, onDone }: { message: string; onDone: () => void }) {
  const { t } = useTranslation();
  return (
    <OutcomePage
      title={t('accountAction.errorTitle')}
      message={message}
      label={t('common.done')}
      onPress={onDone}
    />
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1 },
  middle: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing._2xl,
    gap: spacing.lg,
  },
  message: { color: colors.textMuted, textAlign: 'center' },
}));
