/*
 * Draws one form for three tasks: creating a group, inviting friends into one, and editing its
 * texts. What the user typed and picked is kept apart from the loaded group and laid over it only
 * for display and saving. The save button passes `request` to the shared `changes`, which gets
 * `reload` and, for an accepted change, the closing of the editor. The mode decides which fields
 * appear, which call is made and what must be filled in first.
 */
import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { accepted } from '@/services/api/accepted';
import { groupApi } from '@/services/api/groups';
import type { ChatGroup } from '@/services/api/types';
import { useFriendRemarks } from '@/services/friends/useFriendRemarks';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { Checkbox } from '@/ui/form/Checkbox';
import { FormField } from '@/ui/form/FormField';
import { SearchField } from '@/ui/SearchField';
import { themedStyles } from '@/ui/theme';
import { useFilledIn } from '@/ui/useFilledIn';

import type { GroupEditorMode } from './GroupEditor';
import { useCandidates } from './useCandidates';
import type { GroupChanges } from './useGroupChanges';

/**
 * Further picks are ignored once this many are chosen, though chosen friends can still be taken
 * out. Picking a twenty-first thus needs one of the others removed first.
 */
const MOST_PICKED = 20;

/**
 * Turns null or missing texts into empty strings, so that the fields have a string to show and
 * `trim` below can't fail.
 */
const textsOf = (group?: ChatGroup) => ({
  name: group?.name ?? '',
  announcement: group?.announcement ?? '',
});

type Props = {
  mode: GroupEditorMode;
  group?: ChatGroup;
  changes: GroupChanges;
  reload: () => Promise<void>;
  onClose: () => void;
};

export function EditorForm({ mode, group, changes, reload, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // Holds only the fields that were touched. If the group is called "Hike" and only the
  // announcement was typed, this has no `name`, and the form goes on showing "Hike" from the
  // group.
  const [typed, setTyped] = useFilledIn<{ name?: string; announcement?: string }>('typed', {});
  // Outside of editing the base is empty even when a group is given. Typed texts are spread last,
  // so a field that was cleared stays empty instead of falling back to the group's text.
  const { name, announcement } = { ...textsOf(mode === 'edit' ? group : undefined), ...typed };
  const [picked, setPicked] = useFilledIn<readonly string[]>('picked', []);
  const [search, setSearch] = useFilledIn('search', '');
  const invites = mode !== 'edit';
  const remarks = useFriendRemarks();
  // Hooks can't be skipped by condition, so editing runs this one too and says through `isWanted`
  // that it has no use for friends.
  const candidates = useCandidates(search, { isWanted: invites, remarks });

  // Friends who are listed as members aren't offered again. Without a group this is an empty set,
  // and nobody is left out.
  const members = new Set(group?.members?.map(({ id }) => id));

  // The lengths tell whether the friend was picked: taking "b" out of ["a", "b"] leaves one of
  // two, so it was and the shorter list is kept. Taking "c" out leaves both, so "c" is added if
  // there is room.
  function toggle(userId: string) {
    const others = picked.filter((id) => id !== userId);
    const isPicked = others.length < picked.length;
    if (isPicked) setPicked(others);
    else if (picked.length < MOST_PICKED) setPicked([...picked, userId]);
  }

  function request() {
    const { mutationId } = changes;
    if (mode === 'create') {
      const requestId = mutationId({ name, selection: picked });
      return groupApi.create({ name, userIds: [...picked], requestId });
    }
    // Inviting and editing work on an existing group; the empty string only satisfies the type
    // where `group` is optional.
    const groupId = group?.id ?? '';
    if (mode === 'invite') return groupApi.invite(groupId, [...picked]);
    return edit(groupId);
  }

  /** The server takes both texts at once; somebody else may have changed the other one meanwhile. */
  async function edit(groupId: string) {
    // The texts are read anew just before saving, and the touched ones win. If the server now has
    // "Hike" and "At 9" while only the name was typed as "Walk", then "Walk" and "At 9" are sent.
    // The request id is made from this merged result, so it can't be asked for earlier.
    const texts = { ...textsOf(await accepted(groupApi.detail(groupId))), ...typed };
    const requestId = changes.mutationId(texts);
    return groupApi.change(groupId, { action: 'EDIT', ...texts, requestId });
  }
  const save = () => changes.act(request, { reload, onAccepted: onClose });

  // Inviting needs at least one pick, the other modes a name that is more than blanks. A group can
  // be created with nobody picked.
  const canSave = mode === 'invite' ? picked.length > 0 : name.trim() !== '';
  return (
    <>
      <FlatList
        data={invites ? candidates.filter(({ id }) => !members.has(id)) : []}
        keyExtractor={({ id }) => id}
        renderItem={({ item: { id, nickname, username } }) => (
          <Checkbox
            label={remarks.get(id) || nickname || username || id}
            isChecked={picked.includes(id)}
            onChange={() => toggle(id)}
          />
        )}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={
          <View style={styles.fields}>
            {mode !== 'invite' && (
              <FormField
                testID="group-name"
                showsLabel
                label={t('groups.name')}
                maxLength={80}
                value={name}
                onChangeText={(name) => setTyped({ ...typed, name })}
              />
            )}
            {mode === 'edit' && (
              <FormField
                testID="group-announcement"
                showsLabel
                multiline
                label={t('groups.announcement')}
                maxLength={2000}
                value={announcement}
                onChangeText={(announcement) => setTyped({ ...typed, announcement })}
              />
            )}
            {invites && (
              <>
                <AppText preset="footnote" style={styles.faint}>
                  {t('groups.consent')}
                </AppText>
                <SearchField
                  value={search}
                  onChangeText={setSearch}
                  placeholder={t('groups.search')}
                />
                <AppText aria-live="polite" preset="footnote" style={styles.faint}>
                  {t('groups.selection', { count: picked.length })}
                </AppText>
              </>
            )}
          </View>
        }
        contentContainerStyle={styles.content}
      />
      <View style={[styles.footer, { paddingBottom: Math.max(bottom, 16) }]}>
        <PrimaryButton
          testID="group-save"
          label={t('groups.save')}
          loading={changes.isBusy}
          disabled={!canSave}
          onPress={save}
        />
      </View>
    </>
  );
}

/**
 * List and footer share the same greatest width and side padding, which keeps the save button in
 * line with the fields on wide screens.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  content: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 760,
    paddingHorizontal: spacing.xl,
    paddingBottom: spacing.xl,
  },
  fields: { gap: spacing.md, paddingVertical: spacing.lg },
  faint: { color: colors.textMuted },
  footer: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 760,
    paddingTop: spacing.sm,
    paddingHorizontal: spacing.xl,
  },
}));
