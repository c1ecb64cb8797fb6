/*
 * Edits one remark for each picked friend and sends them all in a single request. The drafts are
 * held by ContactsManageScreen, where having drafts at all is what shows this form, and typing
 * goes back there through onWrite. submit turns the drafts into items and hands the request to
 * save, which runs it and leaves the page when it is done.
 */
import { type Dispatch, memo, type SetStateAction, useCallback } from 'react';
import { KeyboardAvoidingView, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { setChatFriendRemarks } from '@/services/api/friends';
import type { ChatFriend } from '@/services/api/types';
import { chatDisplayName, clearPeerRoomCache, namedFriend } from '@/services/friends';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { PrimaryButton } from '@/ui/Button';
import { FormField } from '@/ui/form/FormField';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { REMARK_LENGTH } from '../remarks';
import type { Batch } from './ContactsManageScreen';

/** What stands in the fields, by friendship. */
export type RemarkDrafts = ReadonlyMap<string, string>;

/**
 * Starts each field with the remark that is already saved, or empty if there is none, so that
 * confirming without typing keeps the remarks.
 */
export const firstDrafts = (friends: ChatFriend[]): RemarkDrafts =>
  new Map(friends.map(({ friendshipId, remark }) => [friendshipId, remark ?? '']));

type Props = Batch & {
  friends: ChatFriend[];
  drafts: RemarkDrafts;
  /**
   * Takes null too, because the parent's state is null while no form is open.
   */
  onWrite: Dispatch<SetStateAction<RemarkDrafts | null>>;
};

/** A remark for each of the friends that were picked; all of them are saved together. */
export function RemarkForm({ friends, drafts, onWrite, isSaving, save }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // Works on the current drafts and not on those of the last render, so quick changes in two
  // fields don't overwrite each other. It also keeps this function the same while typing. If the
  // drafts are already null, they stay null: a late change must not open the form again.
  const write = useCallback(
    (friendshipId: string, text: string) =>
      onWrite((current) => current && new Map(current).set(friendshipId, text)),
    [onWrite],
  );

  function submit() {
    // The friends are filtered from the loaded list at each render, so picked ones may have gone
    // after a reload. With none left there is nothing to send.
    if (friends.length === 0) return;
    // Blank text becomes null and not an empty remark: "  Ann " is sent as "Ann", "   " as null.
    // Friends whose text wasn't touched are sent as well.
    const items = friends.map(({ friendshipId }) => ({
      friendshipId,
      remark: drafts.get(friendshipId)?.trim() || null,
    }));
    // finally and not then, because a request that failed here may still have been carried out by
    // the server; remembered rooms could then show old names. The outcome passes through unchanged
    // to save.
    save(() => setChatFriendRemarks(items).finally(clearPeerRoomCache));
  }

  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <ScrollView keyboardShouldPersistTaps="handled">
        {friends.map((friend) => (
          <RemarkRow
            key={friend.friendshipId}
            friend={friend}
            draft={drafts.get(friend.friendshipId) ?? ''}
            onWrite={write}
          />
        ))}
      </ScrollView>
      <View style={[styles.footer, { paddingBottom: Math.max(bottom, 12) }]}>
        <PrimaryButton
          testID="manage-remark-submit"
          label={t('chatx.manageConfirm')}
          loading={isSaving}
          onPress={submit}
        />
      </View>
    </KeyboardAvoidingView>
  );
}

type RowProps = {
  friend: ChatFriend;
  draft: string;
  onWrite: (friendshipId: string, text: string) => void;
};

/**
 * Typing changes a single draft, and the friend objects and onWrite stay the same, so only the row
 * being written in is drawn again.
 */
const RemarkRow = memo(function RemarkRow({ friend, draft, onWrite }: RowProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  const { friendshipId, user } = friend;
  // Used for the avatar and in the field's label, which tells otherwise equal fields apart. The
  // line in the row shows the nickname or username instead.
  const name = chatDisplayName(namedFriend(friend));
  // The saved remark, not the draft, so the user still sees the old one while writing. A blank one
  // gets no line.
  const remark = friend.remark?.trim();
  return (
    <View style={[styles.row, isCrowded && styles.wrapping]}>
      <Avatar size={40} label={name} imageUrl={user.avatarUrl} />
      <View style={styles.names}>
        <AppText
          testID={`manage-remark-nickname-${friendshipId}`}
          preset="callout"
          numberOfLines={1}
        >
          {user.nickname?.trim() || user.username || ''}
        </AppText>
        {remark ? (
          <AppText
            testID={`manage-remark-current-${friendshipId}`}
            preset="caption"
            numberOfLines={1}
            style={styles.remark}
          >
            {t('chatx.manageRemarkCurrent', { remark })}
          </AppText>
        ) : null}
      </View>
      <View style={[styles.field, isCrowded && styles.ownLine]}>
        <FormField
          testID={`manage-remark-input-${friendshipId}`}
          label={`${t('chatx.manageRemarkPlaceholder')} ${name}`}
          placeholder={t('chatx.manageRemarkPlaceholder')}
          maxLength={REMARK_LENGTH}
          value={draft}
          onChangeText={(text) => onWrite(friendshipId, text)}
        />
      </View>
    </View>
  );
});

/**
 * Normally names and field share the row at 2 to 3. When it is crowded, wrapping lets the row
 * break and ownLine gives the field the full width below; minWidth 0 lets long names shrink.
 */
const useStyles = themedStyles(({ colors, hairline, spacing }) => ({
  page: { flex: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: LIST_METRICS.gap,
    paddingVertical: spacing.sm,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
  },
  wrapping: { flexWrap: 'wrap', paddingVertical: spacing.md },
  ownLine: { flexBasis: '100%' },
  names: { flex: 2, minWidth: 0 },
  remark: { color: colors.textMuted },
  field: { flex: 3, minWidth: 0 },
  footer: {
    paddingTop: spacing.md,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    borderTopWidth: hairline,
    borderTopColor: colors.border,
  },
}));
