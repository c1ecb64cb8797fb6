/*
 * Shows the recommendations as a searchable list that loads page by page. Loaded items pass
 * through the name filter, are joined into one entry per token address, and then become rows with
 * at most one region heading. The issuers in the footer come from the filtered items before they
 * are joined. Paging, refreshing and failure all live in the recommendations object of the caller,
 * whose want is not called here, so the caller has to ask for the first load.
 */
import { type ReactNode, useMemo } from 'react';
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { EffectiveAsset, RecommendationItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { LIST_METRICS } from '@/ui/listStyles';
import MerchantListRow from '@/ui/MerchantListRow';
import { PageEnd } from '@/ui/PageEnd';
import { themedStyles } from '@/ui/theme';

import { HomeList } from '../home/HomeList';
import { NothingHere } from '../home/NothingHere';
import { PopularCard } from './PopularCard';
import {
  buildRecommendationRows,
  filterRecommendations,
  projectRecommendedAssets,
  recommendationKey,
  type RecommendationRow,
  recommendedIssuers,
  type RegionScope,
} from './recommendations';
import type { Recommendations } from './useRecommendations';

type Props = {
  recommendations: Recommendations;
  held: readonly EffectiveAsset[];
  searchQuery: string;
  searchField: ReactNode;
};

/**
 * One shared array, because a new [] on each render would count as changed items and run the memos
 * below again while no page is ready.
 */
const nothing: RecommendationItem[] = [];

export function PopularPage({ recommendations, held, searchQuery, searchField }: Props) {
  const { t } = useTranslation();
  const { pages, regionMode, isLoading, hasFailed } = recommendations;
  const items = pages.phase === 'ready' ? pages.items : nothing;
  // Only items already loaded are searched. A blank query gives back the same array, so the rows
  // are not rebuilt for it.
  const found = useMemo(() => filterRecommendations(items, searchQuery), [items, searchQuery]);
  // The filter comes before the joining, so an entry is made only of items that match. If just the
  // airdrop of a token matches the query, the row stays an airdrop entry without its token.
  const rows = useMemo(
    () => buildRecommendationRows(projectRecommendedAssets(found), regionMode),
    [found, regionMode],
  );
  // Holding is judged by merchant, not by token: one held asset marks each card of the same
  // merchant. An item without a merchant is not marked.
  const heldMerchantIds = useMemo(() => new Set(held.map(({ merchant }) => merchant.id)), [held]);

  // The empty text waits until loading is over and nothing has failed, so that the list does not
  // claim too early that there is nothing. A query of spaces counts as no search and gets
  // home.hotEmpty, while 'tea' without a match gets discover.noResults.
  return (
    <HomeList
      testID="wallet-hot-list"
      rows={rows}
      keyOf={keyOf}
      renderRow={(row) =>
        row.kind === 'range' ? (
          <RegionHeader scope={row.scope} />
        ) : (
          <PopularCard
            item={row.item}
            isHeld={!!row.item.merchant && heldMerchantIds.has(row.item.merchant.id)}
          />
        )
      }
      header={<>{searchField}</>}
      empty={
        isLoading || hasFailed ? undefined : searchQuery.trim() === '' ? (
          <NothingHere text={t('home.hotEmpty')} />
        ) : (
          <NothingHere title={t('discover.noResults')} />
        )
      }
      footer={<PopularFooter pages={pages} items={found} />}
      refresh={pages.refresh}
      onEndReached={pages.loadNextPage}
    />
  );
}

/**
 * The prefix keeps a heading apart from the items, whose keys begin with 'airdrop:' or 'token:'.
 * An airdrop entry that is later joined with its token changes from the first kind of key to the
 * second.
 */
const keyOf = (row: RecommendationRow) =>
  row.kind === 'range' ? `range:${row.scope}` : recommendationKey(row.item);

/**
 * The Record type makes the compiler ask for a text whenever a scope is added.
 */
const regionTexts: Record<RegionScope, TextKey> = {
  province: 'home.recommendSameProvince',
  country: 'home.recommendSameCountry',
  more: 'home.recommendMoreRegions',
  global: 'home.recommendGlobal',
};

function RegionHeader({ scope }: { scope: RegionScope }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <AppText
      testID={`hot-range-${scope}`}
      role="heading"
      preset="footnote"
      style={styles.regionHeader}
    >
      {t(regionTexts[scope])}
    </AppText>
  );
}

type FooterProps = Pick<Recommendations, 'pages'> & { items: readonly RecommendationItem[] };

function PopularFooter({ pages, items }: FooterProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Taken from the items before joining, since a joined entry keeps the merchant of one item only.
  // An issuer stands where its id first appeared.
  const issuers = recommendedIssuers(items);
  return (
    <>
      {issuers.length > 0 && (
        <View testID="popular-issuers">
          <AppText role="heading" preset="section" style={styles.issuersTitle}>
            {t('home.recommendedIssuers')}
          </AppText>
          {issuers.map(({ id, name, logoUrl, address }) => (
            <MerchantListRow
              key={id}
              name={name}
              logoUrl={logoUrl}
              address={address}
              divider="fullDashed"
              onPress={() => openRoute('/merchant-detail', { id })}
            />
          ))}
        </View>
      )}
      <PageEnd
        pages={pages}
        tellsRefresh
        failedMessage={t('common.error')}
        retryTestID="wallet-hot-retry"
      />
    </>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  regionHeader: {
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingVertical: spacing.sm,
    color: colors.textMuted,
  },
  issuersTitle: {
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingTop: spacing.lg,
    paddingBottom: spacing.xs,
  },
}));
