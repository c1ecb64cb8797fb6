/*
 * Lists the ledger timeline page by page, with two buttons outside the screen that renew the token
 * or switch the account while the list stays mounted. The paging hook loads by cursor and hands
 * its state to the list, which renders memoized rows.
 */
import { memo } from 'react';
import { Button, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { usePages } from '@/loading/usePages';
import { accepted } from '@/services/api/accepted';
import { getLedgerTimeline } from '@/services/api/ledger';
import type { LedgerTimelineEntry } from '@/services/api/types';
import { authStore } from '@/session';
import { AppText } from '@/ui/AppText';
import { PagedList } from '@/ui/PagedList';
import { TitledPage } from '@/ui/TitledPage';

/**
 * Gives the paging hook the identity of an entry; declared out here, it is the same function on
 * every render.
 */
const idOf = (entry: LedgerTimelineEntry) => entry.id;

/** A paged screen with all its states, as ARCHITECTURE.md describes it. */
function TimelineEntriesScreen() {
  const { t } = useTranslation();
  // The hook passes in the cursor of the page it wants, and accepted unwraps the answer.
  const entries = usePages((cursor) => accepted(getLedgerTimeline({ cursor })), [], { idOf });

  return (
    <TitledPage title={t('ledger.profileTitle')}>
      <PagedList
        testID="entries"
        pages={entries}
        renderItem={(entry) => <EntryRow entry={entry} />}
        empty={t('ledger.cardEmpty')}
        end={t('txHistory.noMoreRecords')}
      />
    </TitledPage>
  );
}

/**
 * renderItem is a new function on every render, but memo compares the entry, so a row is drawn
 * again only when its entry object changes.
 */
const EntryRow = memo(function EntryRow({ entry }: { entry: LedgerTimelineEntry }) {
  return (
    <View testID="entry" style={{ minHeight: 80, padding: 20 }}>
      <AppText preset="headline">{entry.kind}</AppText>
      <AppText numberOfLines={2}>{entry.post?.text ?? entry.createdAt}</AppText>
    </View>
  );
});

/**
 * Needs a second saved account: it takes the first one whose id is not the current one.
 */
async function switchAccount() {
  const current = await authStore.getAuthUser();
  const other = (await authStore.getSavedAccounts()).find(({ id }) => id !== current?.id);
  await authStore.switchToAccount(other!.publicId);
}

export default function TimelineEntriesPage() {
  return (
    <>
      <TimelineEntriesScreen />
      <Button title="Renew token" onPress={() => authStore.refreshSession()} />
      <Button title="Switch account" onPress={switchAccount} />
    </>
  );
}
