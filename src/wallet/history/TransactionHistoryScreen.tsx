/*
 * Shows the transactions of one wallet, with a search that opens from the title bar. Wallet
 * choice, direction and search text are held here and passed down: HistoryHeader changes the first
 * two, and TransactionList receives all of them as its wallet and filter. The route can name a
 * wallet to start with and a transaction hash to look for.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { useBackKey } from '@/platform/useBackKey';
import { useTextParameters } from '@/platform/useTextParameters';
import { authStore } from '@/session';
import { InlineButton } from '@/ui/form/InlineButton';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { LoadedPage } from '@/ui/LoadedPage';
import { NavBarIconButton } from '@/ui/NavBar';
import { SearchField } from '@/ui/SearchField';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import type { DirectionFilter } from './transactionRules';
import { TransactionList } from './TransactionList';
import { HistoryHeader } from './HistoryHeader';

/** What came into a wallet and left it. */
export function TransactionHistoryScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Undefined means closed and '' means open but empty, so one value carries both facts. Closing
  // the search therefore drops its text too, and the list goes back to being filtered by direction
  // alone.
  const [search, setSearch] = useState<string>(); // a text while the search is open
  const [direction, setDirection] = useState<DirectionFilter>('all');
  const { tx, contextId } = useTextParameters<'/transaction-history'>();
  // The route's contextId is just the starting value: a later change of that parameter does not
  // move the choice, whereas choosing in the header does.
  const [chosenId, setChosenId] = useState(contextId);
  const closeSearch = () => setSearch(undefined);
  // Gets the handler only while the search is open, and false otherwise.
  useBackKey(search !== undefined && closeSearch);
  // Whatever can't be read reads as none: the page then has nothing to ask for.
  const wallets = useLoaded(() => authStore.getAuthContexts().catch(() => []), []);

  return (
    <TitledPage
      material="chrome"
      title={t('txHistory.title')}
      trailing={
        search === undefined ? (
          <NavBarIconButton
            accessibilityLabel={t('txHistory.searchPlaceholder')}
            onPress={() => setSearch('')}
          >
            <MaterialIcons aria-hidden name="search" size={24} color={colors.text} />
          </NavBarIconButton>
        ) : (
          <InlineButton label={t('common.cancel')} onPress={closeSearch} />
        )
      }
    >
      {search !== undefined && (
        <View style={styles.search}>
          <SearchField
            autoFocus
            value={search}
            onChangeText={setSearch}
            placeholder={t('txHistory.searchPlaceholder')}
          />
        </View>
      )}
      <LoadedPage loaded={wallets}>
        {(all) => {
          // An id that matches no wallet is passed over, not treated as an error. With the wallets
          // A (another type) and B (PERSONAL), a chosen A gives A, while an unknown or absent id
          // gives B; without a personal one the first in the list is taken, and an empty list
          // gives undefined.
          const wallet =
            all.find(({ contextId }) => contextId === chosenId) ??
            all.find(({ type }) => type === 'PERSONAL') ??
            all[0];
          // The key makes React mount a new list when the wallet changes, so no state of the
          // former wallet's list is carried over. Direction and search live above it and survive
          // the switch.
          return (
            <TransactionList
              key={wallet?.contextId}
              wallet={wallet}
              filter={{ direction, search: search ?? '' }}
              soughtHash={tx}
              header={
                <HistoryHeader
                  wallets={all}
                  wallet={wallet}
                  onChooseWallet={setChosenId}
                  direction={direction}
                  onChooseDirection={setDirection}
                />
              }
            />
          );
        }}
      </LoadedPage>
    </TitledPage>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  search: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
}));
