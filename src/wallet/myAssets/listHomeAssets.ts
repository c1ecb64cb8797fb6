/*
 * Turns held and favourite Tokens into the flat sequence of rows that the wallet list draws. Held
 * Tokens are narrowed by category and gift, possibly cut to the most recently active, and then
 * either sorted flat or grouped under their issuers; favourites pass filters of their own and are
 * appended. Everything is computed from the arguments, and the lists passed in keep their order.
 */
import type { TokenType } from '@tavrin/shared-domain';

import { groupEffectiveAssetsByMerchant } from '@/tokens/selectAssets';
import {
  compareIssuersByRecentActivity,
  compareRecentAssets,
  compareTokenNames,
  sortWalletTokenBalances,
  sortWalletTokensByName,
} from '@/tokens/tokenOrder';
import type { EffectiveAsset } from '@/services/api/types';

import type { AssetRow } from './favoriteTokens';

export type AssetSort = 'amount' | 'alpha' | 'issuer' | 'recent';
export type AssetCategory = 'ALL' | TokenType;

export type AssetChoice = {
  searchQuery: string;
  assetCategory: AssetCategory;
  receivedGiftsOnly: boolean;
  /** Only the Tokens that moved last, unless they are few or somebody searches. */
  compactAssets: boolean;
  assetSort: AssetSort;
  /** Merchants whose favourites stay away; what is held always shows. */
  hiddenIds: ReadonlySet<string>;
  getFirstLetter?: (name: string) => string;
};

/**
 * `kind` tells the page what to draw. Position is stored in the row (`isFirst`, `isLast`) because
 * each row is drawn without knowing its neighbours.
 */
export type HomeAssetRow =
  | {
      kind: 'issuer';
      merchant: EffectiveAsset['merchant'];
      tokenCount: number;
      isFirst: boolean;
    }
  /** A Token under its issuer. */
  | { kind: 'issued'; asset: AssetRow; isLast: boolean }
  | { kind: 'token'; asset: AssetRow }
  | { kind: 'favorites' };

const COMPACT_COUNT = 4;

/** The rows of My Assets: one Token under the other, or each under its issuer; favourites last. */
export function listHomeAssets(
  held: readonly EffectiveAsset[],
  favorites: readonly AssetRow[],
  { assetCategory, receivedGiftsOnly, assetSort, getFirstLetter, ...choice }: AssetChoice,
) {
  // Trimmed, so a search of blanks alone counts as none and doesn't switch off compact mode.
  const query = choice.searchQuery.trim().toLowerCase();
  // A Token's name can be missing; `?.` then yields undefined, which counts as no match rather
  // than throwing.
  const isFound = ({ merchant, token }: AssetRow) =>
    query === '' || [merchant.name, token.name].some((name) => name?.toLowerCase().includes(query));
  // Tickets include greetings, but not the other way round: with "GREETING" chosen, tickets stay
  // out.
  const isInCategory = ({ token }: AssetRow) =>
    assetCategory === 'ALL' ||
    token.tokenType === assetCategory ||
    (assetCategory === 'TICKET' && token.tokenType === 'GREETING');

  const candidates = held.filter(
    (asset) => isInCategory(asset) && (!receivedGiftsOnly || asset.source.type === 'PERSONAL'),
  );
  // Counted after category and gift filter: five candidates can be compacted, four can't. A search
  // always goes through all candidates, as a match might be among those cut off.
  const canCompact = candidates.length > COMPACT_COUNT && query === '';
  const isCompact = canCompact && choice.compactAssets;
  const shown = isCompact
    ? [...candidates].sort(compareRecentAssets).slice(0, COMPACT_COUNT)
    : candidates;
  // Grouping gets the unfiltered Tokens along with `isFound`, because one match keeps the issuer's
  // whole group. A search for "cake" thus shows the café's espresso too, which the flat list,
  // filtered beforehand, leaves out.
  const heldRows =
    assetSort === 'issuer'
      ? issuerRows(shown, isFound)
      : sortAssets(shown.filter(isFound), assetSort, getFirstLetter).map(tokenRow);

  // Built from everything held, not from `shown`. Otherwise a held Token that the category or the
  // compact cut removed could return as a favourite.
  const addresses = new Set(held.map(addressOf));
  const favoriteRows = favorites
    .filter(
      (favorite) =>
        !receivedGiftsOnly &&
        !choice.hiddenIds.has(favorite.merchant.id) &&
        !addresses.has(addressOf(favorite)) && // bought since the favourites were read
        isInCategory(favorite) &&
        isFound(favorite),
    )
    .map(tokenRow);
  // A full flat list runs on into the favourites without a heading.
  const hasHeader = favoriteRows.length > 0 && (isCompact || assetSort === 'issuer');
  const header: HomeAssetRow[] = hasHeader ? [{ kind: 'favorites' }] : [];

  return {
    rows: [...heldRows, ...header, ...favoriteRows],
    /** Whether there is a choice between all and the most active, and between how many. */
    canCompact,
    candidateCount: candidates.length,
  };
}

/**
 * Lower case, so that two spellings of one address count as the same Token.
 */
const addressOf = ({ token }: AssetRow) => token.contractAddress.toLowerCase();

const tokenRow = (asset: AssetRow): HomeAssetRow => ({ kind: 'token', asset });

function sortAssets(
  assets: EffectiveAsset[],
  sort: Exclude<AssetSort, 'issuer'>,
  getFirstLetter: AssetChoice['getFirstLetter'],
) {
  if (sort === 'alpha') return sortWalletTokensByName(assets, getFirstLetter);
  // `sort` works in place, so callers must pass an array of their own; here it is the fresh result
  // of `filter`.
  return sort === 'recent' ? assets.sort(compareRecentAssets) : sortWalletTokenBalances(assets);
}

/** One Token that is found brings its issuer with all others. */
const issuerRows = (assets: readonly EffectiveAsset[], isFound: (asset: AssetRow) => boolean) =>
  groupEffectiveAssetsByMerchant(assets)
    .filter(({ tokenBalances }) => tokenBalances.some(isFound))
    .map(({ merchant, tokenBalances }) => ({ ...merchant, merchant, tokenBalances }))
    .sort(compareIssuersByRecentActivity)
    .flatMap(({ merchant, tokenBalances }, section): HomeAssetRow[] => [
      { kind: 'issuer', merchant, tokenCount: tokenBalances.length, isFirst: section === 0 },
      ...tokenBalances
        .sort((a, b) => compareTokenNames(a.token, b.token))
        .map((asset, index) => ({
          kind: 'issued' as const,
          asset,
          isLast: index === tokenBalances.length - 1,
        })),
    ]);
