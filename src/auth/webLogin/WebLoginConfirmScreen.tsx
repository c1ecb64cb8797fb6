import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { LoadingPage } from '@/ui/LoadingPage';
import NavBar from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';

import { useWebLogin } from './useWebLogin';
import { WebLoginRequest } from './WebLoginRequest';

type Parameters = { sessionId?: string | string[]; scanSecret?: string | string[] };

const first = (value: string | string[] | undefined) => (Array.isArray(value) ? value[0] : value);

/** Lets somebody into the merchants' web console whose code was just scanned. */
export function WebLoginConfirmScreen() {
  const { sessionId, scanSecret } = useLocalSearchParams<Parameters>();
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const login = useWebLogin(first(sessionId), first(scanSecret));
  const { view } = login;

  return (
    <View style={styles.page}>
      <NavBar material="chrome" title={t('webLogin.title')} onBack={login.leave} />
      {view.phase === 'loading' && <LoadingPage />}
      {view.phase === 'ready' && <WebLoginRequest session={view.session} login={login} />}
      {(view.phase === 'error' || view.phase === 'approved') && (
        <View style={styles.end}>
          {view.phase === 'error' ? (
            <AppIcon name="close-circle" size={48} color={colors.danger} />
          ) : (
            <AppIcon name="check-circle" size={48} color={colors.accent} />
          )}
          <AppText role="heading" preset="title3" style={styles.centred}>
            {t(view.phase === 'error' ? 'webLogin.errorTitle' : 'webLogin.approvedTitle')}
          </AppText>
          <AppText role="status" style={styles.message}>
            {view.phase === 'error' ? view.message : t('webLogin.approvedHint')}
          </AppText>
          <PrimaryButton label={t('common.done')} onPress={login.leave} />
        </View>
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  end: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing._2xl,
    gap: spacing.lg,
  },
  centred: { textAlign: 'center' },
  message: { color: colors.textMuted, textAlign: 'center' },
}));
