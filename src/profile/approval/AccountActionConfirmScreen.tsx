import type { PropsWithChildren } from 'react';
import { ActivityIndicator, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import NavBar from '@/ui/NavBar';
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
        <Problem message={t('accountAction.errorInvalidQR')} onDone={goBack} />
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
      {scanError !== undefined && <Problem message={scanError} onDone={leave} />}
      {!session && scanError === undefined && (
        <View aria-busy style={styles.middle}>
          <ActivityIndicator size="large" color={colors.accent} />
          <AppText style={styles.message}>{t('common.loading')}</AppText>
        </View>
      )}
      {session && !isApproved && <AccountActionRequest session={session} action={action} />}
      {isApproved && (
        <View style={styles.middle}>
          <AppIcon name="check-circle" size={48} color={colors.accent} />
          <AppText role="heading" preset="title3" style={styles.title}>
            {t('accountAction.approvedTitle')}
          </AppText>
          <AppText role="status" aria-live="polite" style={styles.message}>
            {t(endsSession ? 'accountAction.approvedHint' : 'accountAction.bindingApprovedHint')}
          </AppText>
          <PrimaryButton
            label={t(endsSession ? 'accountAction.signOutNow' : 'common.done')}
            loading={action.isSigningOut}
            onPress={back}
          />
        </View>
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

function Problem({ message, onDone }: { message: string; onDone: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.middle}>
      <AppIcon name="close-circle" size={48} color={colors.danger} />
      <AppText role="heading" preset="title3" style={styles.title}>
        {t('accountAction.errorTitle')}
      </AppText>
      <AppText role="alert" style={styles.message}>
        {message}
      </AppText>
      <PrimaryButton label={t('common.done')} onPress={onDone} />
    </View>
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
  title: { textAlign: 'center' },
  message: { color: colors.textMuted, textAlign: 'center' },
}));
