import { KeyboardAvoidingView, ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AdaptiveModal from '@/ui/AdaptiveModal';
import { AppText } from '@/ui/AppText';
import { Backdrop } from '@/ui/Backdrop';
import { GhostButton, PrimaryButton } from '@/ui/Button';
import { FormField } from '@/ui/form/FormField';
import { themedStyles } from '@/ui/theme';

import { requestErrorMessageKey } from './requestErrorMessageKey';
import type { FriendRequest } from './useFriendRequest';

const GREETING_LENGTH = 200;

/** Takes a greeting along with a friend request, and says why one could not be sent. */
export function RequestDialog({ request }: { request: FriendRequest }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const hasFailed = request.error !== undefined;
  return (
    <AdaptiveModal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      visible={request.isOpen}
      onRequestClose={request.dismiss}
      aria-label={t(hasFailed ? 'chatx.requestFailedTitle' : 'chatx.requestMessageTitle')}
    >
      <KeyboardAvoidingView behavior="padding" style={styles.screen}>
        <View testID="friend-add-request-modal" accessibilityViewIsModal style={styles.card}>
          <ScrollView
            bounces={false}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={styles.content}
          >
            {hasFailed ? <Failure request={request} /> : <Greeting request={request} />}
          </ScrollView>
        </View>
        <Backdrop onPress={request.dismiss} />
      </KeyboardAvoidingView>
    </AdaptiveModal>
  );
}

function Greeting({ request }: { request: FriendRequest }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <>
      <AppText role="heading" preset="headline" style={styles.title}>
        {t('chatx.requestMessageTitle')}
      </AppText>
      <FormField
        testID="friend-add-message-input"
        label={t('chatx.requestMessagePlaceholder')}
        placeholder={t('chatx.requestMessagePlaceholder')}
        multiline
        maxLength={GREETING_LENGTH}
        value={request.greeting}
        onChangeText={request.setGreeting}
        isBusy={request.isSending}
      />
      <View style={styles.buttons}>
        <GhostButton
          label={t('common.cancel')}
          disabled={request.isSending}
          onPress={request.dismiss}
          style={styles.button}
        />
        <PrimaryButton
          testID="friend-add-send-confirm"
          label={t('chatx.sendRequest')}
          loading={request.isSending}
          onPress={request.send}
          style={styles.button}
        />
      </View>
    </>
  );
}

function Failure({ request }: { request: FriendRequest }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <>
      <AppText role="heading" preset="headline" style={styles.title}>
        {t('chatx.requestFailedTitle')}
      </AppText>
      <AppText aria-live="polite" preset="subhead" style={styles.reason}>
        {t(requestErrorMessageKey(request.error))}
      </AppText>
      <PrimaryButton label={t('chatx.requestFailureAcknowledge')} onPress={request.dismiss} />
    </>
  );
}

const useStyles = themedStyles(({ colors, radius, shadow, spacing }) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing._2xl },
  card: {
    zIndex: 1,
    width: '100%',
    maxWidth: 480,
    maxHeight: '85%',
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
    ...shadow.float,
  },
  content: { gap: spacing.lg, padding: spacing.xl },
  title: { textAlign: 'center' },
  reason: { textAlign: 'center', color: colors.textMuted },
  buttons: { flexDirection: 'row', gap: spacing.md },
  button: { flex: 1 },
}));
