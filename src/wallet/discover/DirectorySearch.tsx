/*
 * What is typed goes through a pause before it is looked up, and the answer is drawn as up to two
 * cards, one for merchants and one for Tokens. The states are checked in a fixed order: no query,
 * still waiting, failed, nothing found, results. Each check relies on those before it, so
 * `found.data` is read only once it is there.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { useSettled } from '@/loading/useSettled';
import { AppText } from '@/ui/AppText';
import { SecondaryButton } from '@/ui/Button';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { DirectoryMerchantRow, DirectoryTokenRow } from './DirectoryRows';
import { DiscoverNotice } from './DiscoverNotice';
import { searchDirectory } from './searchDirectory';

const TYPING_PAUSE_MS = 500;

type Props = { query: string; onClear: () => void };

/** Merchants and cards of the whole directory whose names go with what was typed. */
export function DirectorySearch({ query, onClear }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Lags behind `query` while the user types. The search depends on this value alone, so that a
  // word isn't looked up letter by letter.
  const settled = useSettled(query, TYPING_PAUSE_MS);
  const found = useLoaded(() => searchDirectory(settled), [settled]);

  // Asks `query`, not `settled`: a cleared field takes the results away at once, without the
  // pause. It stands below the hooks, which have to run on each render.
  if (query === '') return null;
  // The first half covers the pause. When "te" has been answered and the user goes on to "tea",
  // `settled` is still "te" and `found` is still ready; without this check, the results for "te"
  // would stand under the new word.
  if (settled !== query || found.phase === 'loading') {
    return (
      <DiscoverNotice
        testID="consumer-discover-search-loading-shell"
        title={t('discover.searchLoadingTitle')}
        text={t('discover.searchLoadingCopy')}
      >
        <Spinner color={colors.accent} />
      </DiscoverNotice>
    );
  }
  if (found.phase === 'failed') {
    return <RetryLine message={t('home.discoverSearchFailed')} onRetry={found.refresh} />;
  }

  const { merchants, tokens } = found.data;
  // One kind alone is enough for a result: with 0 merchants and 2 Tokens the sum is 2, and only
  // the card of the Tokens is drawn.
  if (merchants.length + tokens.length === 0) {
    return (
      <DiscoverNotice title={t('discover.noResults')} text={t('discover.noResultsHint')}>
        <SecondaryButton
          testID="consumer-discover-empty-search-action"
          fullWidth={false}
          label={t('discover.emptySearchAction')}
          onPress={onClear}
          style={styles.action}
        />
      </DiscoverNotice>
    );
  }
  // The count is the length of the list drawn below it, so it tells how many rows the card has,
  // not how many the directory may hold.
  const heading = (title: string, count: number) => (
    <View style={styles.heading}>
      <AppText role="heading" preset="headline">
        {title}
      </AppText>
      <AppText preset="subhead" style={styles.count}>
        {count}
      </AppText>
    </View>
  );
  return (
    <>
      {merchants.length > 0 && (
        <View style={styles.card}>
          {heading(t('discover.merchantResults'), merchants.length)}
          {merchants.map((merchant) => (
            <DirectoryMerchantRow key={merchant.id} merchant={merchant} />
          ))}
        </View>
      )}
      {tokens.length > 0 && (
        <View style={styles.card}>
          {heading(t('discover.cardResults'), tokens.length)}
          {tokens.map((token) => (
            <DirectoryTokenRow key={token.contractAddress} token={token} />
          ))}
        </View>
      )}
    </>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    paddingVertical: spacing.sm,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  heading: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
  },
  count: { color: colors.textMuted },
  action: { minWidth: 144 },
}));
