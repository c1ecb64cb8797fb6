/*
 * Loads a group together with the user's own id and shows its header, mute switch, members and the
 * ways to leave or dissolve it. Changes go through one `changes` object, which is also handed to
 * the editor. As the editor draws the dialog of that object, it has to stay mounted while closed,
 * or confirmations would have nowhere to appear. An accepted change reloads the group, except for
 * leaving and dissolving, which lead away to the list.
 */
import { useState } from 'react';
import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { useWayOut } from '@/loading/useWayOut';
import { goBack, replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { type GroupAction, groupApi, isNoGroupOfUser } from '@/services/api/groups';
import type { ChatGroupMember } from '@/services/api/types';
import { authStore } from '@/session';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { LoadingPage } from '@/ui/LoadingPage';
import { LIST_METRICS } from '@/ui/listStyles';
import { NoteCard } from '@/ui/NoteCard';
import { themedStyles } from '@/ui/theme';

import { GroupEditor, type GroupEditorMode } from './GroupEditor';
import { GroupHeader } from './GroupHeader';
import { groupReloads } from './groupReloads';
import { hasMemberMenu, memberChoices } from './groupRules';
import { MemberRow } from './MemberRow';
import { RetryButton } from './RetryButton';
import { useGroupChanges } from './useGroupChanges';

/**
 * Both requests run side by side, and the page needs both: if either is rejected, the whole load
 * is.
 */
async function loadGroup(groupId: string) {
  const [group, me] = await Promise.all([
    accepted(groupApi.detail(groupId)),
    authStore.getAuthUser(),
  ]);
  return { group, myUserId: me?.id };
}

/** Once the group is gone, wherever the details were opened from: its chat is gone as well. */
function openGroupList() {
  // The first step takes the details away, the second puts the list in place of the page beneath
  // them, which may be the chat of the lost group.
  goBack();
  replaceRoute('/chat-groups');
}

export function GroupDetails({ groupId }: { groupId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const loaded = useLoaded(() => loadGroup(groupId), [groupId], groupReloads);
  const changes = useGroupChanges();
  const leaveGroup = useWayOut(openGroupList);
  // Every hook has to stand above the early returns below, since React expects the same hooks in
  // the same order on each render.
  const [editor, setEditor] = useState<GroupEditorMode | null>(null);
  if (loaded.phase === 'loading') return <LoadingPage />;
  // A first load and a later refresh keep their errors in different places, and either can reveal
  // that the user has no such group. This is looked at before anything else is drawn, so details
  // loaded earlier disappear too. Other refresh errors leave them standing, with a retry button on
  // top.
  const error = loaded.phase === 'failed' ? loaded.error : loaded.refreshError;
  if (isNoGroupOfUser(error)) {
    return (
      <NoteCard title={t('ledger.favoriteUnavailable')}>
        <Button fullWidth={false} label={t('groups.title')} onPress={leaveGroup} />
      </NoteCard>
    );
  }
  if (loaded.phase === 'failed') return <RetryButton onPress={loaded.refresh} />;

  const { data, reload } = loaded;
  const { group, myUserId } = data;
  const { isBusy, act, mutationId, show } = changes;
  // Buttons rest during a change made here and also while the server reports the group as syncing.
  const isResting = isBusy || group.syncing;

  // Asks for confirmation and sends nothing until it is given. The request id is made from the
  // action itself, without the id in it.
  function change(body: GroupAction) {
    const isLeaving = body.action === 'LEAVE' || body.action === 'DISSOLVE';
    // An owner can't leave, so this shows an explanation in place of the question. Dissolving
    // stays open to them.
    if (body.action === 'LEAVE' && group.role === 'OWNER') return show('', t('groups.ownerLeave'));
    // After leaving or dissolving there is nothing to reload, so only the way out is passed on;
    // `reload` would ask for a group that the user no longer has.
    const confirm = () =>
      act(
        () => groupApi.change(groupId, { ...body, requestId: mutationId(body) }),
        isLeaving ? { onAccepted: leaveGroup } : { reload },
      );
    show(t('groups.confirmAction'), undefined, [
      { text: t('groups.cancel'), style: 'cancel' },
      { text: t('groups.confirm'), onPress: confirm },
    ]);
  }

  // Lists what can be done with one member. A new invitation is sent as soon as it is chosen,
  // through the same call as inviting a friend; the other actions go through `change` and are
  // confirmed in a second dialog.
  function showChoices(member: ChatGroupMember) {
    const reinvite = () => act(() => groupApi.invite(groupId, [member.id]), { reload });
    const choices = memberChoices(group, member).map(({ text, action }) => ({
      text: t(text),
      onPress: () => (action === 'REINVITE' ? reinvite() : change(action)),
    }));
    // Without this a member with no choices would get a dialog that offers nothing but cancelling.
    if (choices.length === 0) return;
    show(member.name, undefined, [...choices, { text: t('groups.cancel'), style: 'cancel' }]);
  }

  return (
    <>
      <FlatList
        data={group.members}
        keyExtractor={({ key }) => key}
        renderItem={({ item: member }) => (
          <MemberRow
            member={member}
            onMore={hasMemberMenu(group, member, myUserId) ? () => showChoices(member) : undefined}
            isResting={isResting}
          />
        )}
        ListHeaderComponent={
          <>
            {loaded.refreshError !== undefined && (
              <RetryButton disabled={isBusy} onPress={loaded.refresh} />
            )}
            <GroupHeader group={group} isResting={isResting} onEdit={setEditor} />
            <View style={styles.mute}>
              <ThemedListGroup>
                <ListRow
                  title={t('groups.mute')}
                  accessory={{
                    kind: 'switch',
                    testID: 'group-mute',
                    value: group.muted,
                    disabled: isResting,
                    // Muting needs no confirmation. The switch shows `group.muted` from the loaded
                    // data, so it depends on the reload to show the new state.
                    onChange: (muted) => act(() => groupApi.mute(groupId, muted), { reload }),
                  }}
                />
              </ThemedListGroup>
            </View>
            <AppText role="heading" preset="section" style={styles.members}>
              {t('groups.members')}
            </AppText>
          </>
        }
        ListFooterComponent={
          <View style={styles.section}>
            <Button
              testID="group-leave"
              variant="ghost"
              label={t('groups.leave')}
              disabled={isResting}
              onPress={() => change({ action: 'LEAVE' })}
            />
            {group.role === 'OWNER' && (
              <Button
                testID="group-dissolve"
                variant="danger"
                label={t('groups.dissolve')}
                disabled={isResting}
                onPress={() => change({ action: 'DISSOLVE' })}
              />
            )}
          </View>
        }
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
      />
      <GroupEditor
        mode={editor}
        group={group}
        changes={changes}
        reload={reload}
        onClose={() => setEditor(null)}
      />
    </>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  content: { alignSelf: 'center', width: '100%', maxWidth: 760 },
  section: { gap: spacing.md, padding: spacing.xl },
  mute: { paddingHorizontal: LIST_METRICS.horizontalPadding - 16 }, // as wide as the buttons
  members: {
    paddingTop: spacing._2xl,
    paddingBottom: spacing.sm,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
  },
}));
