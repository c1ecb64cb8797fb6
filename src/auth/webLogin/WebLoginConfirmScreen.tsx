import type { ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import NavBar from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';

import { useTextParameters } from '@/platform/useTextParameters';
import { type ScannedCode, useWebLogin } from './useWebLogin';
import { WebLoginRequest } from './WebLoginRequest';

/** Lets somebody into the merchants' web console whose code was just scanned. */
export function WebLoginConfirmScreen() {
  const { sessionId, scanSecret } = useTextParameters<'/web-login-confirm'>();
  // A link can bring another code to the open page: nobody may approve it under the first one's name.
  return (
    <WebLoginPage
      key={`${sessionId} ${scanSecret}`}
      sessionId={sessionId}
      scanSecret={scanSecret}
    />
  );
}

function WebLoginPage(code: ScannedCode) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const login = useWebLogin(code);
  const { view } = login;

  return (
    <View style={styles.page}>
      <NavBar material="chrome" title={t('webLogin.title')} onBack={login.leave} />
      {view.phase === 'loading' && (
        <View aria-busy style={styles.middle}>
          <ActivityIndicator size="large" color={colors.accent} />
          <AppText style={styles.message}>{t('common.loading')}</AppText>
        </View>
      )}
      {view.phase === 'ready' && <WebLoginRequest session={view.session} login={login} />}
      {view.phase === 'error' && (
        <Outcome
          icon={<AppIcon name="close-circle" size={48} color={colors.danger} />}
          title={t('webLogin.errorTitle')}
          message={view.message}
          onDone={login.leave}
        />
      )}
      {view.phase === 'approved' && (
        <Outcome
          icon={<AppIcon name="check-circle" size={48} color={colors.accent} />}
          title={t('webLogin.approvedTitle')}
          message={t('webLogin.approvedHint')}
          onDone={login.leave}
        />
      )}
    </View>
  );
}

type OutcomeProps = { icon: ReactNode; title: string; message: string; onDone: () => void };

function Outcome({ icon, title, message, onDone }: OutcomeProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.middle}>
      {icon}
      <AppText role="heading" preset="title3" style={styles.title}>
        {title}
      </AppText>
      <AppText role="status" aria-live="polite" style={styles.message}>
        {message}
      </AppText>
      <PrimaryButton label={t('common.done')} onPress={onDone} />
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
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
