/*
 * Asks for the reason of a report and sends it. ReportForm shows the list of reasons, and 'OTHER'
 * leads on to a text field instead of submitting at once. The choice travels up through onSubmit
 * to ReportSheet, which closes itself and starts the request without waiting. The outcome
 * therefore appears in a dialog of the room, not in the sheet.
 */
import { useState } from 'react';
import { Pressable, TextInput, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { accepted } from '@/services/api/accepted';
import { reportChatMessage, type ReportReason } from '@/services/api/chat';
import { groupApi } from '@/services/api/groups';
import type { ChatMessage } from '@/services/matrix';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { PrimaryButton } from '@/ui/Button';
import { themedStyles, useTheme } from '@/ui/theme';
import { useFilledIn } from '@/ui/useFilledIn';
import { useOpeningFocus } from '@/ui/useOpeningFocus';

import { useRoom } from '../RoomContext';

/**
 * Shown in this order. Each value is also part of a translation key and of a testID, so a new
 * reason needs a text under `chatx.reportReason…` as well.
 */
const REASONS: ReportReason[] = [
  'SPAM',
  'FRAUD',
  'HARASSMENT',
  'EXPLICIT',
  'IMPERSONATION',
  'OTHER',
];
/**
 * The longest piece of a message that goes along with a report: of a body with 5000 characters the
 * first 4000 are sent, a shorter one goes whole.
 */
const MOST_CHARACTERS = 4000;

/** Tells the app server what is wrong with a message, and the user whether it has heard. */
function useReporting() {
  const { t } = useTranslation();
  const { roomId, group, peer, showDialog } = useRoom();

  return async ({ eventId, body }: ChatMessage, reason: ReportReason, description?: string) => {
    // A group comes before a peer. Its call takes a single text, so 'OTHER' with the description
    // 'rude' becomes 'OTHER: rude', while 'SPAM' stays 'SPAM'. For a single friend reason and
    // description are separate fields, the latter left out when there is none, and a copy of the
    // message's text goes along.
    const request = group
      ? groupApi.report(group.id, eventId, description ? `${reason}: ${description}` : reason)
      : peer &&
        reportChatMessage({
          reportedUserId: peer.userId,
          roomId,
          eventId,
          contentSnapshot: body.slice(0, MOST_CHARACTERS),
          reason,
          ...(description && { description }),
        });
    // With neither a group nor a peer there is nobody to report, and no dialog appears.
    if (!request) return;
    try {
      // A rejection ends in the dialog below, which lets the sheet drop this promise with `void`.
      await accepted(request);
      showDialog('', t('chatx.reportSuccess'));
    } catch {
      showDialog('', t('chatx.actionFailed'));
    }
  };
}

type Props = { message: ChatMessage | null; onClose: () => void };

export function ReportSheet({ message, onClose }: Props) {
  const { t } = useTranslation();
  const report = useReporting();
  return (
    <BottomSheet
      visible={message !== null}
      onClose={onClose}
      title={t('chatx.reportTitle')}
      backdropTestID="chatx-report-overlay"
    >
      <ReportForm
        onSubmit={(reason, description) => {
          onClose();
          // `message` is the one of this render, so it is still there after onClose has made the
          // parent clear it.
          if (message) void report(message, reason, description);
        }}
      />
    </BottomSheet>
  );
}

/**
 * A description comes with 'OTHER' only; the other reasons are submitted alone.
 */
type FormProps = { onSubmit: (reason: ReportReason, description?: string) => void };

function ReportForm({ onSubmit }: FormProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [isDescribing, setDescribing] = useFilledIn('isDescribing', false);
  // The text field is reached through 'OTHER' alone, so the reason is fixed here.
  if (isDescribing) return <Description onSubmit={(text) => onSubmit('OTHER', text)} />;
  return REASONS.map((reason) => (
    <Pressable
      key={reason}
      testID={`chatx-report-reason-${reason}`}
      role="button"
      onPress={() => (reason === 'OTHER' ? setDescribing(true) : onSubmit(reason))}
      style={({ pressed }) => [styles.reason, pressed && styles.pressed]}
    >
      <AppText preset="body">{t(`chatx.reportReason${reason}`)}</AppText>
    </Pressable>
  ));
}

function Description({ onSubmit }: { onSubmit: (description: string) => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const field = useOpeningFocus();
  const [text, setText] = useFilledIn('description', '');
  const [isMissing, setMissing] = useState(false);
  // The field keeps what was typed, spaces included; only the trimmed text is judged and sent.
  // Thus ' rude ' is sent as 'rude', and a text of nothing but spaces counts as missing.
  const description = text.trim();
  return (
    <View style={styles.description}>
      <TextInput
        ref={field}
        testID="chatx-report-desc"
        multiline
        value={text}
        onChangeText={(next) => {
          setText(next);
          // A blank text leaves the alert standing, because submitting it would be refused again.
          if (next.trim()) setMissing(false);
        }}
        placeholder={t('chatx.reportDescPlaceholder')}
        aria-label={t('chatx.reportDescPlaceholder')}
        placeholderTextColor={colors.textTertiary}
        textAlignVertical="top"
        style={styles.input}
      />
      {isMissing && (
        <AppText role="alert" preset="footnote" style={styles.error}>
          {t('chatx.reportDescRequired')}
        </AppText>
      )}
      <PrimaryButton
        testID="chatx-report-submit"
        label={t('chatx.reportSubmit')}
        onPress={() => (description ? onSubmit(description) : setMissing(true))}
      />
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing, radius, typography }) => ({
  reason: { minHeight: 52, justifyContent: 'center', paddingHorizontal: spacing.xl },
  pressed: { backgroundColor: colors.surfaceMuted },
  description: { gap: spacing.md, paddingHorizontal: spacing.xl, paddingTop: spacing.sm },
  input: {
    minHeight: 88,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    color: colors.text,
    fontFamily: 'Inter_400Regular',
    fontSize: typography.callout.fontSize,
  },
  error: { color: colors.dangerText },
}));
