/*
 * Lists the people whom the user has blocked and lets each be unblocked after a question. A press
 * on a row opens the dialog, and only its second button sends the request, under the blockedId of
 * the row, by which busyRows then marks that row. On success the entry is taken out of the loaded
 * list without asking the server for it again; on failure the dialog says so and the list is
 * reloaded.
 */
import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { useRowActions } from '@/loading/useRowActions';
import { accepted } from '@/services/api/accepted';
import { listOf } from '@/services/api/listOf';
import { getBlockedList } from '@/services/api/moderation';
import type { BlockedEntry } from '@/services/api/types';
import AppDialog from '@/ui/AppDialog';
import Avatar from '@/ui/Avatar';
import { LoadingPage } from '@/ui/LoadingPage';
import { FailureCard, NoteCard } from '@/ui/NoteCard';
import { TitledPage } from '@/ui/TitledPage';

import { unblock } from '../public/changePeople';
import { Person } from '../Person';
import { PillButton } from '../PillButton';
import { useRowStyles } from '../rowStyles';
import { usePeopleDialog } from '../usePeopleDialog';

/**
 * Entries of another blockedType are dropped before the list is stored, so an answer made up of
 * nothing else shows the note for an empty list.
 */
const loadBlockedPeople = async () =>
  (await listOf(getBlockedList())).filter(({ blockedType }) => blockedType === 'user');

export function BlockedListScreen() {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const blocked = useLoaded(loadBlockedPeople, [], { onFocus: true });
  const { show, dialogProps, sayFailed } = usePeopleDialog();
  const { run, busyRows } = useRowActions();

  function askToUnblock({ blockedId, user }: BlockedEntry) {
    // Works on the entries that update hands in and not on those from when the question was asked,
    // so that a row removed in the meantime doesn't come back.
    const forget = () =>
      blocked.update((entries) => entries.filter((entry) => entry.blockedId !== blockedId));
    const lookAgain = () => {
      sayFailed();
      void blocked.reload(); // the server may have done it all the same
    };
    // Trimming turns a nickname of blanks into an empty string, and || then moves on to the
    // username: with '  ' and 'ann' the question names ann. With ?? the blanks would win.
    const name = user?.nickname?.trim() || user?.username || '';
    show(t('blockedList.unblockConfirmTitle'), t('blockedList.unblockConfirmMessage', { name }), [
      { text: t('common.cancel'), style: 'cancel' },
      {
        text: t('blockedList.unblock'),
        onPress: () => void run(blockedId, () => accepted(unblock(blockedId)), forget, lookAgain),
      },
    ]);
  }

  // The dialog stands outside the phases, so a message stays up while the list behind it loads or
  // fails.
  return (
    <TitledPage title={t('blockedList.title')}>
      {blocked.phase === 'loading' && <LoadingPage />}
      {blocked.phase === 'failed' && <FailureCard onRetry={blocked.reload} />}
      {blocked.phase === 'ready' && (
        <FlatList
          data={blocked.data}
          keyExtractor={({ blockedId }) => blockedId}
          renderItem={({ item }) => (
            <BlockedRow
              entry={item}
              isBusy={busyRows.has(item.blockedId)}
              onUnblock={() => askToUnblock(item)}
            />
          )}
          ListEmptyComponent={<NoteCard title={t('blockedList.empty')} />}
          contentContainerStyle={{ paddingBottom: bottom }}
        />
      )}
      <AppDialog {...dialogProps} />
    </TitledPage>
  );
}

type RowProps = { entry: BlockedEntry; isBusy: boolean; onUnblock: () => void };

/**
 * An entry may come without its user. The row then shows a general text and a question mark as the
 * avatar's label, and can still be unblocked, since that needs only the blockedId.
 */
function BlockedRow({ entry: { blockedId, user }, isBusy, onUnblock }: RowProps) {
  const { t } = useTranslation();
  const styles = useRowStyles();
  return (
    <View testID={`blocked-row-${blockedId}`} style={styles.row}>
      <Person
        name={user?.nickname?.trim() || user?.username || t('blockedList.unknownUser')}
        handle={user?.username}
        avatar={
          <Avatar label={user?.nickname || user?.username || '?'} imageUrl={user?.avatarUrl} />
        }
      />
      <PillButton
        testID={`blocked-unblock-${blockedId}`}
        look="outline"
        label={t('blockedList.unblock')}
        isBusy={isBusy}
        onPress={onUnblock}
      />
    </View>
  );
}
