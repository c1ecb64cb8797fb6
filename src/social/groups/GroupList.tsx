/*
 * Lists the user's groups with open invitations on top, lets them be searched by name and opens
 * the editor for a new one. Loaded groups pass through `findGroups` and become either an
 * invitation card or a plain row. The cards and the editor share one `changes` object, so a change
 * under way in one place disables the buttons in the others. Accepted changes are followed by a
 * reload of the list.
 */
import { useState } from 'react';
import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { useLoaded } from '@/loading/useLoaded';
import { groupApi } from '@/services/api/groups';
import { listOf } from '@/services/api/listOf';
import type { ChatGroup } from '@/services/api/types';
import Button from '@/ui/Button';
import { LoadingPage } from '@/ui/LoadingPage';
import { NoteCard } from '@/ui/NoteCard';
import { MovingRows } from '@/ui/rest/MovingRows';
import { SearchField } from '@/ui/SearchField';
import { themedStyles } from '@/ui/theme';

import { GroupEditor } from './GroupEditor';
import { groupReloads } from './groupReloads';
import { GroupRow } from './GroupRow';
import { isOpenInvitation, kindText } from './groupRules';
import { InvitationCard } from './InvitationCard';
import { RetryButton } from './RetryButton';
import { useGroupChanges } from './useGroupChanges';

/** Invitations first, as they wait for an answer. */
function findGroups(groups: ChatGroup[], search: string) {
  // A blank search becomes an empty string, which every name includes, so all groups are found. "
  // HIK " is reduced to "hik" and finds "Hike".
  const wanted = search.trim().toLowerCase();
  const found = groups.filter(({ name }) => name.toLowerCase().includes(wanted));
  // Filtering twice keeps the given order within both parts: with B and D as invitations, A, B, C,
  // D becomes B, D, A, C.
  return [...found.filter(isOpenInvitation), ...found.filter((group) => !isOpenInvitation(group))];
}

export function GroupList() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const groups = useLoaded(() => listOf(groupApi.list()), [], groupReloads);
  const changes = useGroupChanges();
  const [search, setSearch] = useState('');
  const [isCreating, setCreating] = useState(false);
  // Only the loading phase replaces the whole page. After a failure the header stays, so groups
  // can still be created and the load tried again.
  if (groups.phase === 'loading') return <LoadingPage />;

  const hasFailed = hasFailedToLoad(groups);
  // A failed load counts as an empty list here, which is why `hasFailed` must be asked before the
  // page claims that there are no groups.
  const all = groups.phase === 'ready' ? groups.data : [];
  const shown = findGroups(all, search);
  // Built here once because cards and rows show the same line, the kind of the group followed by
  // its number of members.
  const summaryOf = (group: ChatGroup) =>
    `${t(kindText(group))} · ${t('groups.memberCount', { count: group.memberCount })}`;

  // An empty result has three meanings. After a failure with nothing loaded, the retry button
  // speaks for itself and no note is shown. Without any groups the note says so, and with groups
  // that the search ruled out it says that none match. The search field depends on `all`, not on
  // `shown`; otherwise it would vanish with the first search that finds nothing.
  return (
    <>
      <MovingRows ids={shown.filter(isOpenInvitation).map(({ id }) => id)}>
        <FlatList
          data={shown}
          keyExtractor={({ id }) => id}
          renderItem={({ item: group }) =>
            isOpenInvitation(group) ? (
              <InvitationCard
                group={group}
                summary={summaryOf(group)}
                changes={changes}
                reload={groups.reload}
              />
            ) : (
              <GroupRow group={group} summary={summaryOf(group)} isBusy={changes.isBusy} />
            )
          }
          keyboardShouldPersistTaps="handled"
          ListHeaderComponent={
            <View style={styles.top}>
              {hasFailed && <RetryButton disabled={changes.isBusy} onPress={groups.refresh} />}
              <Button
                testID="groups-create"
                variant="ghost"
                label={t('groups.create')}
                disabled={changes.isBusy}
                onPress={() => setCreating(true)}
              />
              {all.length > 0 && (
                <SearchField
                  value={search}
                  onChangeText={setSearch}
                  placeholder={t('groups.searchGroups')}
                />
              )}
            </View>
          }
          ListEmptyComponent={
            hasFailed && all.length === 0 ? null : (
              <NoteCard title={t(all.length === 0 ? 'groups.empty' : 'groups.noMatches')} />
            )
          }
          contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
        />
      </MovingRows>
      <GroupEditor
        mode={isCreating ? 'create' : null}
        changes={changes}
        reload={groups.reload}
        onClose={() => setCreating(false)}
      />
    </>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  content: { alignSelf: 'center', width: '100%', maxWidth: 760 },
  top: { gap: spacing.md, padding: spacing.xl },
}));
