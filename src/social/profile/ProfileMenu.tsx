/*
 * Shows a sheet of what the user can do about a person: give them a remark, end the friendship,
 * report, block or unblock. A press closes the sheet and then acts. The remark waits until the
 * sheet is gone; the rest ask a question in the page's dialog, whose confirming button starts the
 * request. Ending the friendship, blocking and unblocking share the changing action from the
 * caller, while a report has its own.
 */
import { useState } from 'react';
import { Pressable } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useWayOut } from '@/loading/useWayOut';
import { accepted } from '@/services/api/accepted';
import { reportContent } from '@/services/api/moderation';
import { chatDisplayName } from '@/services/friends';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { themedStyles } from '@/ui/theme';

import { block, endFriendship, unblock } from '../public/changePeople';
import type { ProfileActions } from './ProfileActions';

type DrasticActions = ProfileActions & {
  /** Of how the two stand; one change at a time. */
  changing: ReturnType<typeof useAction>;
};

/** What the user can do to somebody, each after a question. */
function useDrasticActions({ profile, dialog, changing, onChanged }: DrasticActions) {
  const { t } = useTranslation();
  // Kept apart from changing, since a report doesn't alter how the two stand.
  const reporting = useAction();
  const leave = useWayOut();
  const { id, friendshipId } = profile;

  // Title and confirm are keys that get translated here, but the message arrives as finished text,
  // because the one for unblocking has a name filled in.
  function ask(
    question: { title: TextKey; message: string; confirm: TextKey; isHarmless?: boolean },
    onPress: () => unknown,
  ) {
    dialog.show(t(question.title), question.message, [
      { text: t('common.cancel'), style: 'cancel' },
      {
        text: t(question.confirm),
        style: question.isHarmless ? 'default' : 'destructive',
        onPress: () => void onPress(),
      },
    ]);
  }

  /** The server may have done it all the same. */
  const sayFailed = () => {
    dialog.sayFailed();
    void onChanged();
  };

  return {
    deleteFriend() {
      // Without the id there is no friendship to end, so no question is asked. As friendshipId is
      // a const, the check still holds inside the callback that runs later.
      if (!friendshipId) return;
      const question = {
        title: 'chatx.profileDeleteFriend',
        message: t('chatx.profileDeleteConfirm'),
        confirm: 'chatx.profileDeleteFriend',
      } as const;
      // The request is made inside the callback, so cancelling sends nothing. Success leads off
      // the page, as it does after blocking.
      ask(question, () =>
        changing.run(() => accepted(endFriendship(friendshipId)), leave, sayFailed),
      );
    },
    block() {
      const question = {
        title: 'chatx.blockConfirmTitle',
        message: t('chatx.blockConfirmMessage'),
        confirm: 'chatx.blockConfirm',
      } as const;
      ask(question, () => changing.run(() => accepted(block(id)), leave, sayFailed));
    },
    unblock() {
      const question = {
        title: 'blockedList.unblockConfirmTitle',
        message: t('blockedList.unblockConfirmMessage', { name: chatDisplayName(profile) }),
        confirm: 'blockedList.unblock',
        isHarmless: true,
      } as const;
      // Unlike the two above, success stays on the page and reads the profile again, which turns
      // the menu's entry back into the one for blocking.
      ask(question, () => changing.run(() => accepted(unblock(id)), onChanged, sayFailed));
    },
    report() {
      const question = {
        title: 'chatx.profileReportConfirmTitle',
        message: t('chatx.profileReportConfirmMessage'),
        confirm: 'chatx.msgMenuReport',
      } as const;
      // Uses the dialog's own sayFailed and not the one above: a report, arrived or not, leaves
      // nothing in the profile to read again.
      ask(question, () =>
        reporting.run(
          () => accepted(reportContent({ targetType: 'user', targetId: id })),
          () => dialog.show('', t('chatx.reportSuccess')),
          dialog.sayFailed,
        ),
      );
    },
  };
}

type Props = DrasticActions & { visible: boolean; onClose: () => void; onRemark: () => void };

/**
 * Takes out the props of the sheet itself; the rest goes on whole to useDrasticActions.
 */
export function ProfileMenu({ visible, onClose, onRemark, ...actions }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const drastic = useDrasticActions(actions);
  // The field of the remark gets the focus, and the keyboard, only once the menu is gone.
  const [isRemarkNext, setRemarkNext] = useState(false);
  const { friendshipStatus, blockedByMe } = actions.profile;

  type Entry = { testID: string; label: TextKey; isDanger?: boolean; act: () => void };
  // Filled in the order of display. A friend who isn't blocked gets remark, delete, report and
  // block; a blocked person who is no friend gets remark, report and unblock.
  const entries: Entry[] = [
    {
      testID: 'profile-edit-remark',
      label: 'chatx.profileEditRemark',
      // Only notes the wish; onGone below acts on it.
      act: () => setRemarkNext(true),
    },
  ];
  if (friendshipStatus === 'ACCEPTED') {
    entries.push({
      testID: 'profile-delete-friend',
      label: 'chatx.profileDeleteFriend',
      isDanger: true,
      act: drastic.deleteFriend,
    });
  }
  entries.push(
    {
      testID: 'profile-report',
      label: 'chatx.msgMenuReport',
      isDanger: true,
      act: drastic.report,
    },
    blockedByMe
      ? { testID: 'profile-unblock', label: 'chatx.profileUnblock', act: drastic.unblock }
      : {
          testID: 'profile-block',
          label: 'chatx.msgMenuBlock',
          isDanger: true,
          act: drastic.block,
        },
  );

  return (
    <BottomSheet
      label={t('chat.moreOptions')}
      visible={visible}
      onClose={onClose}
      onGone={() => {
        // The wish is cleared each time the sheet has gone. Left standing, it would open the
        // remark again after the next closing, whatever was pressed then.
        if (isRemarkNext) onRemark();
        setRemarkNext(false);
      }}
      backdropTestID="profile-menu-overlay"
    >
      {entries.map(({ testID, label, isDanger, act }) => (
        <Pressable
          key={testID}
          testID={testID}
          role="button"
          onPress={() => {
            // Closing comes first, so that the sheet is already told to go when the entry opens
            // its question.
            onClose();
            act();
          }}
          style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
        >
          <AppText preset="body" style={isDanger && styles.danger}>
            {t(label)}
          </AppText>
        </Pressable>
      ))}
    </BottomSheet>
  );
}

/**
 * A minimum height and not a fixed one, so that a label in large type or on two lines can make its
 * row grow.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  entry: { minHeight: 52, justifyContent: 'center', paddingHorizontal: spacing.xl },
  pressed: { backgroundColor: colors.surfaceMuted },
  danger: { color: colors.dangerText },
}));
