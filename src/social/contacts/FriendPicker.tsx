/*
 * Lets the user tick friends and then start a remark form or a deletion for all of them. The ticks
 * live in a store that the parent owns, so they survive a switch to the remark form and back. The
 * picker reads the whole set for the count and the buttons, while each row reads only its own
 * tick. Deleting goes through a confirming dialog and then through save, which the parent runs.
 */
import { memo, useCallback, useMemo, useSyncExternalStore } from 'react';
import { FlatList, Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import type { ChatFriend } from '@/services/api/types';
import type { Store } from '@/store/createStore';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { LIST_METRICS } from '@/ui/listStyles';
import { NoteCard } from '@/ui/NoteCard';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { endFriendships } from '../public/changePeople';
import { Person } from '../Person';
import { PillButton } from '../PillButton';
import { useRowStyles } from '../rowStyles';
import type { usePeopleDialog } from '../usePeopleDialog';
import { type Contact, toContact } from './contacts';
import type { Batch, Selection } from './ContactsManageScreen';

/**
 * The highest number that can be picked at a time; toggle enforces it.
 */
const MOST_PICKED = 50;

type Props = Batch & {
  friends: ChatFriend[];
  selection: Store<Selection>;
  show: ReturnType<typeof usePeopleDialog>['show'];
  onRemark: () => void;
};

export function FriendPicker({ friends, selection, show, isSaving, save, onRemark }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // Subscribes to the whole set, so the picker itself renders at each tap; the memoized rows keep
  // that from reaching the whole list.
  const picked = useSyncExternalStore(selection.subscribe, selection.getSnapshot);
  const contacts = useMemo(() => friends.map(toContact), [friends]);

  // Depends on no picked state, so it stays the same function from tap to tap. With picked among
  // its dependencies, each tap would give all rows a new onToggle and draw them again.
  const toggle = useCallback(
    (friendshipId: string) => {
      // A copy, since the store's set is read-only and useSyncExternalStore compares snapshots by
      // identity: the same set, changed in place, would not update the count.
      const next = new Set(selection.getSnapshot());
      // delete gives true only if the id was in the set, so one call both tests and unpicks. It
      // comes before the limit: with 50 picked, a tap on one of them still leads to 49, while a
      // tap on another shows the notice and leaves the store as it was.
      if (next.delete(friendshipId)) return selection.set(next);
      if (next.size >= MOST_PICKED) return show('', t('chatx.manageLimitReached'));
      selection.set(next.add(friendshipId));
    },
    [selection, show, t],
  );

  function askToDelete() {
    // Fixed when the question is asked, so the number in the dialog and the friendships that are
    // ended are the same.
    const friendshipIds = [...picked];
    // Hands save a function, not a running request: the parent calls it only when its turn in the
    // queue of account writes comes.
    const remove = () => save(() => endFriendships(friendshipIds));
    show(
      t('chatx.manageBatchDelete'),
      t('chatx.manageDeleteConfirm', { count: friendshipIds.length }),
      [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('chatx.manageConfirm'), style: 'destructive', onPress: remove },
      ],
    );
  }

  // isSaving can also come from the remark form, if the user went back to the list while its save
  // was still running.
  const isDisabled = picked.size === 0 || isSaving;
  return (
    <>
      <View style={styles.countLine}>
        <AppText testID="manage-selected-count" aria-live="polite" style={styles.count}>
          {t('chatx.manageSelected', { count: picked.size })}
        </AppText>
        {picked.size > 0 && (
          <Pressable
            testID="manage-cancel-selection"
            role="button"
            onPress={() => selection.set(new Set())}
            style={styles.link}
          >
            <AppText preset="subhead" style={styles.linkText}>
              {t('chatx.manageCancelSelection')}
            </AppText>
          </Pressable>
        )}
      </View>
      <FlatList
        data={contacts}
        keyExtractor={({ friendshipId }) => friendshipId}
        renderItem={({ item }) => (
          <ChoiceRow contact={item} selection={selection} onToggle={toggle} />
        )}
        ListEmptyComponent={<NoteCard title={t('chatx.noFriendsYet')} />}
      />
      <View style={[styles.footer, { paddingBottom: Math.max(bottom, 12) }]}>
        <PillButton
          testID="manage-batch-remark"
          look="outline"
          label={t('chatx.manageBatchRemark')}
          disabled={isDisabled}
          isBusy={isSaving}
          onPress={onRemark}
          style={styles.footerButton}
        />
        <PillButton
          testID="manage-batch-delete"
          look="danger"
          label={t('chatx.manageBatchDelete')}
          disabled={isDisabled}
          isBusy={isSaving}
          onPress={askToDelete}
          style={styles.footerButton}
        />
      </View>
    </>
  );
}

type RowProps = {
  contact: Contact;
  selection: Store<Selection>;
  onToggle: (friendshipId: string) => void;
};

/**
 * Needs stable props to be worth its memo: the contacts are memoized above, the store stays the
 * same, and toggle changes only with show or t.
 */
const ChoiceRow = memo(function ChoiceRow({ contact, selection, onToggle }: RowProps) {
  const styles = useStyles();
  const rowStyles = useRowStyles();
  const { friendshipId, name, avatarUrl } = contact;
  // The snapshot is a boolean, so a change of the set draws this row again only if its own tick
  // changed.
  const isPicked = useSyncExternalStore(selection.subscribe, () =>
    selection.getSnapshot().has(friendshipId),
  );
  return (
    <Pressable
      testID={`manage-row-${friendshipId}`}
      role="checkbox"
      aria-checked={isPicked}
      onPress={() => onToggle(friendshipId)}
      style={({ pressed }) => [rowStyles.row, styles.row, pressed && rowStyles.pressed]}
    >
      <View style={[styles.box, isPicked && styles.tickedBox]}>
        {isPicked && <AppIcon name="checkmark" size={14} color={styles.tick.color} />}
      </View>
      <Person name={name} imageUrl={avatarUrl} avatarSize={40} />
    </Pressable>
  );
});

/**
 * tick is no style for a view: the icon takes its color as a prop, and this entry carries the
 * theme's value to it.
 */
const useStyles = themedStyles(({ buttons, colors, hairline, spacing }) => ({
  countLine: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    paddingHorizontal: LIST_METRICS.horizontalPadding,
  },
  count: { flex: 1, color: colors.textMuted },
  link: { minHeight: minTouchTarget(), justifyContent: 'center' },
  linkText: { fontWeight: '600', color: colors.accentText },
  row: { minHeight: 64 },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    borderWidth: 1.5,
    borderColor: colors.textTertiary,
  },
  tickedBox: { borderColor: colors.accent, backgroundColor: colors.accent },
  tick: { color: buttons.primary.label.color },
  footer: {
    flexDirection: 'row',
    gap: spacing.md,
    paddingTop: spacing.md,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    borderTopWidth: hairline,
    borderTopColor: colors.border,
  },
  footerButton: { flex: 1 },
}));
