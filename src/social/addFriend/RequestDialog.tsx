/*
 * Draws the dialog of a friend request, which has two faces: the greeting to write, and the reason
 * why sending failed. All state lives in the `request` object from `useFriendRequest`, and this
 * code only shows it and calls back. That is why the greeting survives a failure, although its
 * field is unmounted meanwhile: dismissing the failure brings the field back with the same text.
 */
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { GhostButton, PrimaryButton } from '@/ui/Button';
import { FloatingCard } from '@/ui/FloatingCard';
import { FormField } from '@/ui/form/FormField';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { requestErrorMessageKey } from './requestErrorMessageKey';
import type { FriendRequest } from './useFriendRequest';

/**
 * Counts what is typed, spaces included; `send` trims the text only afterwards.
 */
const GREETING_LENGTH = 200;

/** Takes a greeting along with a friend request, and says why one could not be sent. */
export function RequestDialog({ request }: { request: FriendRequest }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Compared with undefined, as an error is of unknown type and might be a falsy value.
  const hasFailed = request.error !== undefined;
  // Closing and pressing outside both go to `dismiss`, which decides by the state: it does nothing
  // while sending, leads from a failure back to the greeting, and closes the dialog from there.
  // After a failure it thus takes two dismissals to get out.
  return (
    <FloatingCard
      testID="friend-add-request-modal"
      visible={request.isOpen}
      label={t(hasFailed ? 'chatx.requestFailedTitle' : 'chatx.requestMessageTitle')}
      onClose={request.dismiss}
      onPressOutside={request.dismiss}
    >
      <ScrollView
        bounces={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        {hasFailed ? <Failure request={request} /> : <Greeting request={request} />}
      </ScrollView>
    </FloatingCard>
  );
}

function Greeting({ request }: { request: FriendRequest }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Side by side, `flex: 1` gives both buttons the same width. Stacked, it is left off, because in
  // a column it would share out height instead.
  const isCrowded = useIsCrowded();
  // Cancel is disabled while sending, since `dismiss` would ignore it then.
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
      <View style={[styles.buttons, isCrowded && styles.stacked]}>
        <GhostButton
          label={t('common.cancel')}
          disabled={request.isSending}
          onPress={request.dismiss}
          style={!isCrowded && styles.button}
        />
        <PrimaryButton
          testID="friend-add-send-confirm"
          label={t('chatx.sendRequest')}
          loading={request.isSending}
          onPress={request.send}
          style={!isCrowded && styles.button}
        />
      </View>
    </>
  );
}

function Failure({ request }: { request: FriendRequest }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The button doesn't send again: it clears the error, and the greeting's own button makes the
  // next attempt.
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

const useStyles = themedStyles(({ colors, spacing }) => ({
  content: { gap: spacing.lg, padding: spacing.xl },
  title: { textAlign: 'center' },
  reason: { textAlign: 'center', color: colors.textMuted },
  buttons: { flexDirection: 'row', gap: spacing.md },
  stacked: { flexDirection: 'column' },
  button: { flex: 1 },
}));
