import { useState, useSyncExternalStore } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useSettled } from '@/loading/useSettled';
import { goBack } from '@/platform/navigation';
import { getSessionSnapshot, subscribeSessionChanges } from '@/session';
import NavBar from '@/ui/NavBar';
import { SearchField } from '@/ui/SearchField';
import { themedStyles } from '@/ui/theme';

import { FoundPosts } from './FoundPosts';

const PAUSE_MS = 400;

export function LedgerSearchScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const session = useSyncExternalStore(subscribeSessionChanges, getSessionSnapshot);
  const { revision, pending, poisoned } = session;
  return (
    <View testID="ledger-search" style={styles.page}>
      <NavBar material="chrome" title={t('ledger.searchTitle')} onBack={goBack} />
      {/* What was found belongs to the session that asked: the next one starts anew. */}
      <Search key={`${revision} ${pending} ${poisoned}`} canAsk={!pending && !poisoned} />
    </View>
  );
}

function Search({ canAsk }: { canAsk: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [search, setSearch] = useState({ text: '', count: 0 });
  const settled = useSettled(search, PAUSE_MS);
  const query = search.text.trim();
  // Also for the same text once more.
  const ask = (text: string) => setSearch(({ count }) => ({ text, count: count + 1 }));

  return (
    <>
      <View style={styles.field}>
        <SearchField
          testID="ledger-search-input"
          autoFocus
          placeholder={t('ledger.searchPlaceholder')}
          value={search.text}
          onChangeText={ask}
        />
      </View>
      {canAsk && query !== '' && settled === search && (
        <FoundPosts key={search.count} query={query} onRetry={() => ask(search.text)} />
      )}
    </>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  page: { flex: 1 },
  field: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
}));
