/*
 * Shows the sheet that a long press on a message opens. Its entries come from messageActions, and
 * a press on one closes the sheet and runs the handler that `act` holds under the same name. Reply
 * hands the message to the composer and leaves a flag, which onGone reads to focus the input.
 * Report copies the message into state of its own, which opens the ReportSheet. Block asks in a
 * dialog of the room first and sends the request from there.
 */
import { useRef, useState } from 'react';
import { Pressable } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { clipboard } from '@/platform/clipboard';
import { goBackOr } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { blockUser } from '@/services/api/moderation';
import { clearBlockedRoomsCache } from '@/services/friends';
import type { ChatMessage } from '@/services/matrix';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { themedStyles } from '@/ui/theme';

import { useComposer } from '../composer/ComposerContext';
import { useRoom } from '../RoomContext';
import { type MessageAction, messageActions } from './messageActions';
import { ReportSheet } from './ReportSheet';

/**
 * A Record over the whole union: an action added to MessageAction doesn't compile until it has a
 * label here and a handler in `act`.
 */
const labels: Record<MessageAction, TextKey> = {
  reply: 'chatx.msgMenuReply',
  copy: 'chatx.msgMenuCopy',
  report: 'chatx.msgMenuReport',
  block: 'chatx.msgMenuBlock',
};

/**
 * Counted from onGone, and waited for only after a reply.
 */
const FOCUS_DELAY_MS = 100;

/** Asks whether the friend of this room is to be blocked, and leaves the room once they are. */
function useBlocking() {
  const { t } = useTranslation();
  const { peer, showDialog } = useRoom();

  async function block(userId: string) {
    try {
      // A refusal by `accepted` and a failed request both end in the catch below. After a success
      // the user stays in the room until the button of the dialog is pressed.
      await accepted(blockUser(userId, 'user'));
      showDialog('', t('chatx.blockedSuccess'), [
        { text: t('common.done'), onPress: () => goBackOr('/(tabs)/messages') },
      ]);
    } catch {
      showDialog('', t('chatx.actionFailed'));
    } finally {
      clearBlockedRoomsCache(); // after a failure as well: the server may have done it all the same
    }
  }

  return () => {
    if (!peer) return;
    // Taken when the question is asked, so the confirmation blocks the person it was asked about
    // even if `peer` has changed meanwhile.
    const { userId } = peer;
    showDialog(t('chatx.blockConfirmTitle'), t('chatx.blockConfirmMessage'), [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t('chatx.blockConfirm'), style: 'destructive', onPress: () => void block(userId) },
    ]);
  };
}

/**
 * A null message means a closed menu; the component itself stays mounted, which the closing sheet
 * and the ReportSheet rely on.
 */
type Props = { message: ChatMessage | null; onClose: () => void };

/** What can be done with a message, after a long press on it. */
export function MessageMenu({ message, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const room = useRoom();
  const { replyTo, inputRef } = useComposer();
  // A ref, since nothing on screen depends on it and onGone has to read the latest value.
  const isReplying = useRef(false);
  // Kept apart from the `message` prop, which may become null as soon as the menu closes.
  const [reported, setReported] = useState<ChatMessage | null>(null);
  const askToBlock = useBlocking();

  const act: Record<MessageAction, (message: ChatMessage) => void> = {
    reply(target) {
      replyTo(target);
      isReplying.current = true;
    },
    copy: ({ body }) =>
      void clipboard.copyText(body).catch(() => {
        // Nothing is lost: the message still stands there.
      }),
    report: setReported,
    block: askToBlock,
  };

  return (
    <>
      <BottomSheet
        label={t('chat.moreOptions')}
        visible={message !== null && !room.isReadOnly}
        onClose={onClose}
        onGone={() => {
          // The phone brings no keyboard while the sheet's window still closes.
          if (isReplying.current) setTimeout(() => inputRef.current?.focus(), FOCUS_DELAY_MS);
          // Cleared after each closing; otherwise a menu dismissed later without a reply would
          // bring up the keyboard.
          isReplying.current = false;
        }}
        backdropTestID="chatx-msg-menu-overlay"
      >
        {message &&
          messageActions(message, room).map((action) => (
            <Pressable
              key={action}
              testID={`chatx-msg-${action}`}
              role="button"
              onPress={() => {
                onClose();
                // Still the message of this render, even though onClose has just asked the parent
                // to drop it.
                act[action](message);
              }}
              style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
            >
              <AppText preset="body" style={action === 'block' && styles.danger}>
                {t(labels[action])}
              </AppText>
            </Pressable>
          ))}
      </BottomSheet>
      <ReportSheet message={reported} onClose={() => setReported(null)} />
    </>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  entry: { minHeight: 52, justifyContent: 'center', paddingHorizontal: spacing.xl },
  pressed: { backgroundColor: colors.surfaceMuted },
  danger: { color: colors.dangerText },
}));
