/*
 * Shows the wallet's Tokens as one list with the search field, the choice of order and the compact
 * switch in its header. Held and favourite Tokens go with the search, category and stored
 * preferences through `listHomeAssets`, which returns typed rows; `keyOf` and `renderRow` then
 * turn each row into a key and a component. The page keeps no state itself: search and category
 * belong to the caller, sort and compact mode to the preferences, and a change in any of them
 * comes back as new props.
 */
import { type ReactNode, useMemo } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { EffectiveAsset } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { Chip } from '@/ui/Chip';
import { LIST_METRICS } from '@/ui/listStyles';
import { useNameLetters } from '@/ui/nameLetters';
import { themedStyles } from '@/ui/theme';

import { HomeList } from '../home/HomeList';
import { NothingHere } from '../home/NothingHere';
import { AssetRow } from './AssetRow';
import { AssetSortRow } from './AssetSortRow';
import type { AssetRow as Asset } from './favoriteTokens';
import { IssuerRow } from './IssuerRow';
import { type AssetCategory, type HomeAssetRow, listHomeAssets } from './listHomeAssets';
import type { useAssetPreferences } from './useAssetPreferences';

type Props = {
  held: readonly EffectiveAsset[];
  favorites: readonly Asset[];
  areFavoritesLoading: boolean;
  searchQuery: string;
  assetCategory: AssetCategory;
  receivedGiftsOnly: boolean;
  /** A chosen category also brings back what was not received as a gift. */
  onChooseCategory: (category: AssetCategory) => void;
  /**
   * Handed in rather than read here, so the caller works with the same preferences as this page.
   */
  preferences: ReturnType<typeof useAssetPreferences>;
  searchField: ReactNode;
  /** Says that the Tokens couldn't be loaded. */
  loadFeedback: ReactNode;
};

export function MyAssetsPage({ held, favorites, preferences, ...page }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { getFirstLetter } = useNameLetters();
  const { assetSort, switchSort, compactAssets, toggleCompactAssets, hiddenIds } = preferences;
  const { searchQuery, assetCategory, receivedGiftsOnly } = page;

  // Filtering and sorting run again only when one of these inputs changes identity. `held`,
  // `favorites` and `hiddenIds` are compared by reference, so a caller that built new arrays on
  // each render would undo the saving.
  const { rows, canCompact, candidateCount } = useMemo(
    () =>
      listHomeAssets(held, favorites, {
        searchQuery,
        assetCategory,
        receivedGiftsOnly,
        compactAssets,
        assetSort,
        hiddenIds,
        getFirstLetter,
      }),
    [
      held,
      favorites,
      searchQuery,
      assetCategory,
      receivedGiftsOnly,
      compactAssets,
      assetSort,
      hiddenIds,
      getFirstLetter,
    ],
  );

  // Looks at the lists before filtering. If there are Tokens but no rows, the search, category or
  // gift filter has removed them, and "no results" fits; with both lists empty the text about
  // having no merchants is used.
  const isFiltered = held.length + favorites.length > 0;
  const nothing = isFiltered ? (
    <NothingHere title={t('discover.noResults')} />
  ) : (
    <NothingHere title={t('home.noMerchantsTitle')} text={t('home.noMerchantsCopy')} />
  );

  // `keyOf` and `renderRow` live outside the component, so the list gets the same functions on
  // every render. `order` changes with sort and category but stays the same while somebody types a
  // search.
  return (
    <HomeList
      order={`${assetSort} ${assetCategory}`}
      testID={assetSort === 'issuer' ? 'consumer-wallet-merchant-list' : 'wallet-flat-assets'}
      rows={rows}
      keyOf={keyOf}
      renderRow={renderRow}
      header={
        <View style={styles.header}>
          {page.searchField}
          <AssetSortRow
            assetSort={assetSort}
            assetCategory={assetCategory}
            onChoose={(sort, category) => {
              // Both are reported on every choice, so picking another sort also calls
              // `onChooseCategory`, even with an unchanged category.
              switchSort(sort);
              page.onChooseCategory(category);
            }}
          />
          {canCompact && (
            <View style={styles.compact}>
              <Chip
                testID="wallet-compact-toggle"
                label={t(compactAssets ? 'home.showAllAssets' : 'home.showActiveAssets', {
                  count: candidateCount,
                })}
                isSelected={compactAssets}
                onPress={toggleCompactAssets}
              />
            </View>
          )}
          {page.loadFeedback}
        </View>
      }
      // A load that goes on or has failed doesn't mean that there is nothing.
      empty={page.areFavoritesLoading || page.loadFeedback ? undefined : nothing}
    />
  );
}

/**
 * Keys must be unique across all kinds of rows. The prefix keeps a merchant id apart from
 * addresses and from the single "favorites" heading; Token rows can use the bare address because
 * `listHomeAssets` drops favourites that are held.
 */
function keyOf(row: HomeAssetRow): string {
  if (row.kind === 'issuer') return `issuer ${row.merchant.id}`;
  return row.kind === 'favorites' ? row.kind : row.asset.token.contractAddress;
}

function renderRow(row: HomeAssetRow) {
  if (row.kind === 'issuer') {
    return <IssuerRow merchant={row.merchant} tokenCount={row.tokenCount} isFirst={row.isFirst} />;
  }
  if (row.kind === 'favorites') return <FavoritesHeader />;
  // The last Token under an issuer has no separator, as the next issuer brings its own dashed
  // divider. Rows of kind "token" always have one.
  const isUnderIssuer = row.kind === 'issued';
  return (
    <AssetRow
      asset={row.asset}
      isUnderIssuer={isUnderIssuer}
      hasSeparator={!isUnderIssuer || !row.isLast}
    />
  );
}

function FavoritesHeader() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <AppText testID="wallet-favorite-tail" role="heading" preset="section" style={styles.favorites}>
      {t('home.favoriteTokens')}
    </AppText>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  header: { gap: spacing.xs, paddingBottom: spacing.xs },
  compact: { flexDirection: 'row', paddingHorizontal: LIST_METRICS.horizontalPadding },
  favorites: {
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingTop: spacing._2xl,
    paddingBottom: spacing.xs,
  },
}));
