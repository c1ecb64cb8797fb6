/*
 * Lists merchants in order of name, with a search that works on what is already loaded. Loading
 * goes through all pages and sorts the result; the screen holds that result and the search text,
 * and Directory picks between spinner, list and failure card. MerchantList then filters and draws
 * the rows. Pulling down and the retry button both use the same refresh.
 */
import { memo, useMemo, useState } from 'react';
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { openRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { failureKey } from '@/services/api/apiError';
import { getConsumerMerchants } from '@/services/api/merchants';
import type { Run } from '@/session';
import { LetterList } from '@/ui/LetterList';
import { LoadingPage } from '@/ui/LoadingPage';
import MerchantListRow from '@/ui/MerchantListRow';
import { FailureCard, NoteCard } from '@/ui/NoteCard';
import { Pull, type Refreshable } from '@/ui/Pull';
import { SearchField } from '@/ui/SearchField';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { findMerchants, merchantsByName } from './directoryOrder';
import { type ListedMerchant, PAGE_SIZE, readAllMerchants } from './readAllMerchants';

/**
 * Sorts only once the pages are together, since a later page may hold a name that belongs further
 * up.
 */
async function loadDirectory(run: Run) {
  const merchants = await readAllMerchants({
    loadPage: (page) => accepted(getConsumerMerchants(page, PAGE_SIZE)),
    async isWanted() {
      const staleness = await run.getStaleness();
      // A renewed session still belongs to the same reading, so it goes on. Any other staleness
      // makes the rest unwanted.
      return staleness === null || staleness === 'renewed';
    },
  });
  return merchantsByName(merchants);
}

/** All merchants from A to Z. They are read once; searching them asks nobody. */
export function AllMerchantsScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  // The search text isn't among the dependencies, so typing doesn't load anything.
  const merchants = useLoaded((_owner, run) => loadDirectory(run), []);
  const [search, setSearch] = useState('');

  return (
    <TitledPage material="chrome" title={t('home.allMerchants')}>
      <View style={styles.search}>
        <SearchField
          testID="all-merchants-search-input"
          value={search}
          onChangeText={setSearch}
          placeholder={t('home.allMerchantsSearchPlaceholder')}
        />
      </View>
      <Directory merchants={merchants} search={search} />
    </TitledPage>
  );
}

/**
 * These three stand outside the components so that they stay the same functions from one render to
 * the next.
 */
const idOf = ({ id }: ListedMerchant) => id;
const nameOf = ({ name }: ListedMerchant) => name;
const renderMerchant = (merchant: ListedMerchant) => <MerchantRow merchant={merchant} />;

type DirectoryProps = { merchants: LoadedThing<ListedMerchant[]>; search: string };

function Directory({ merchants, search }: DirectoryProps) {
  const { t } = useTranslation();
  // Only a first load fills the page with a spinner; a refresh keeps the list and shows in its
  // pull control.
  if (merchants.phase === 'loading') return <LoadingPage />;
  // An old list would hide that the last look at it failed.
  if (merchants.phase === 'ready' && (merchants.isRefreshing || !merchants.refreshError)) {
    const { data, isRefreshing, refresh } = merchants;
    return <MerchantList merchants={data} search={search} pull={{ isRefreshing, refresh }} />;
  }
  // A directory that is ready gets here only with a refreshError and no refresh under way, so
  // there is an error to explain in both cases. During a retry the old list comes back, and if
  // that fails too, this card does.
  const error = merchants.phase === 'failed' ? merchants.error : merchants.refreshError;
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      refreshControl={<Pull of={{ refresh: merchants.refresh }} />}
    >
      <FailureCard
        testID="all-merchants-retry"
        message={t(failureKey(error, 'home.loadFailed'))}
        onRetry={merchants.refresh}
      />
    </ScrollView>
  );
}

type ListProps = { merchants: ListedMerchant[]; search: string; pull: Refreshable };

/**
 * An empty result has two meanings. With a blank search, spaces included, there are no merchants
 * at all; with any other text, nothing matched it.
 */
function MerchantList({ merchants, search, pull }: ListProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Filters again only when the list or the text changes, not when a refresh merely starts or ends
  // its spinner.
  const found = useMemo(() => findMerchants(merchants, search), [merchants, search]);
  return (
    <LetterList
      testID="all-merchants-list"
      items={found}
      idOf={idOf}
      nameOf={nameOf}
      renderItem={renderMerchant}
      pull={pull}
      search={search}
      barTestID="all-merchants-alpha"
      contentContainerStyle={found.length === 0 && styles.emptyList}
      ListEmptyComponent={
        search.trim() === '' ? (
          <NoteCard title={t('home.noMerchantsTitle')} hint={t('home.noMerchantsCopy')} />
        ) : (
          <NoteCard title={t('discover.noResults')} />
        )
      }
    />
  );
}

/**
 * Drawn again only for another merchant object, which spares the rows that stay while someone
 * types.
 */
const MerchantRow = memo(function MerchantRow({ merchant }: { merchant: ListedMerchant }) {
  // The id is kept out of the spread: it serves the test id and the route, and the row gets the
  // other fields as its props.
  const { id, ...shown } = merchant;
  return (
    <MerchantListRow
      {...shown}
      testID={`all-merchants-row-${id}`}
      onPress={() => openRoute('/merchant-detail', { id })}
    />
  );
});

/**
 * The list's padding on the right is taken away only when nothing is found.
 */
const useStyles = themedStyles(({ spacing }) => ({
  search: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
  emptyList: { paddingRight: 0 }, // no letters stand beside it
}));
