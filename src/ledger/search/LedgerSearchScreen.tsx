/*
 * Takes the search text and hands it to FoundPosts once typing has paused. Each change or retry
 * puts a new object in state, and results show only while the settled object is that very one, so
 * they disappear as soon as the text changes.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useSettled } from '@/loading/useSettled';
import { SearchField } from '@/ui/SearchField';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { FoundPosts } from './FoundPosts';

const PAUSE_MS = 400;

export function LedgerSearchScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  // count is the key of FoundPosts: a retry of the same text moves it from 3 to 4, which mounts a
  // new FoundPosts that loads afresh.
  const [search, setSearch] = useState({ text: '', count: 0 });
  const settled = useSettled(search, PAUSE_MS);
  // Text of spaces alone ends up empty here and starts no search.
  const query = search.text.trim();
  // Also for the same text once more.
  const ask = (text: string) => setSearch(({ count }) => ({ text, count: count + 1 }));

  return (
    <TitledPage testID="ledger-search" material="chrome" title={t('ledger.searchTitle')}>
      <View style={styles.field}>
        <SearchField
          testID="ledger-search-input"
          autoFocus
          placeholder={t('ledger.searchPlaceholder')}
          value={search.text}
          onChangeText={ask}
        />
      </View>
      {query !== '' && settled === search && (
        <FoundPosts key={search.count} query={query} onRetry={() => ask(search.text)} />
      )}
    </TitledPage>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  field: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
}));
