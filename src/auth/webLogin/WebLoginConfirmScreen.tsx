/*
 * Shows the page on which a scanned web login is approved or refused. The outer component reads
 * the code from the route and uses it as the key of the inner one; the inner one draws the phase
 * that `useWebLogin` reports. Scanning, approving and rejecting all happen in that hook, whose
 * result is handed on to `WebLoginRequest`.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import NavBar from '@/ui/NavBar';
import { OutcomePage } from '@/ui/OutcomePage';
import { themedStyles, useTheme } from '@/ui/theme';

import { useTextParameters } from '@/platform/useTextParameters';
import { Spinner } from '@/ui/Spinner';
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

/**
 * Relies on being mounted anew for each code. Without the key, the old session and chosen context
 * would stay on the page until the new scan answered, while the hook's actions already used the
 * new code. The hook's mark that a session was rejected would stay as well.
 */
function WebLoginPage(code: ScannedCode) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const login = useWebLogin(code);
  // The phase decides which fields exist: `session` belongs to 'ready' and `message` to 'error',
  // so one block is drawn at a time.
  const { view } = login;

  return (
    <View style={styles.page}>
      <NavBar material="chrome" title={t('webLogin.title')} onBack={login.leave} />
      {view.phase === 'loading' && (
        <View aria-busy style={styles.middle}>
          <Spinner aria-hidden size="large" color={colors.accent} />
          <AppText style={styles.message}>{t('common.loading')}</AppText>
        </View>
      )}
      {view.phase === 'ready' && <WebLoginRequest session={view.session} login={login} />}
      {view.phase === 'error' && (
        <OutcomePage
          title={t('webLogin.errorTitle')}
          message={view.message}
          label={t('common.done')}
          onPress={login.leave}
        />
      )}
      {view.phase === 'approved' && (
        <OutcomePage
          isGood
          title={t('webLogin.approvedTitle')}
          message={t('webLogin.approvedHint')}
          label={t('common.done')}
          onPress={login.leave}
        />
      )}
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
  message: { color: colors.textMuted, textAlign: 'center' },
}));
