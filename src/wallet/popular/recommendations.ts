import { resolveTokenImageUrl, sortContentImages } from '@/tokens/tokenImages';
import type { RecommendationItem } from '@/services/api/types';

export type RegionScope = 'province' | 'country' | 'more' | 'global';

export type RecommendationRow =
  { kind: 'range'; scope: RegionScope } | { kind: 'item'; item: RecommendationItem };

export const recommendationKey = ({ kind, token, airdrop }: RecommendationItem): string =>
  kind === 'airdrop'
    ? `airdrop:${airdrop?.id ?? ''}`
    : `token:${token?.contractAddress.toLowerCase() ?? ''}`;

export const recommendedAddress = ({ token, airdrop }: RecommendationItem): string | undefined =>
  token?.contractAddress || airdrop?.tokenAddress;

/** What a card is about: the airdrop, or else the Token. */
export const recommendedAsset = ({ kind, token, airdrop }: RecommendationItem) =>
  kind === 'airdrop' ? airdrop && { ...airdrop, name: airdrop.tokenName } : token;

const isWebAddress = (url: string | undefined) => /^https?:\/\//i.test(url ?? '');

/** Here the pictures of the content come before the main one. */
export function recommendationImageUrl({ kind, token, airdrop }: RecommendationItem): string {
  const asset = kind === 'airdrop' ? airdrop : token;
  const urls = sortContentImages(asset?.contentImages)
    .filter(({ url }) => typeof url === 'string')
    .map(({ url, wideUrl }) => (isWebAddress(url) ? url : wideUrl));
  return urls.find(isWebAddress) ?? resolveTokenImageUrl({ imageUrl: asset?.imageUrl });
}

/** One entry for each Token, which may carry an airdrop of it. */
export function projectRecommendedAssets(
  items: readonly RecommendationItem[],
): RecommendationItem[] {
  const assets = new Map<string, RecommendationItem>();
  for (const item of items) {
    const address = recommendedAddress(item)?.toLowerCase();
    if (!address) continue;
    const first = assets.get(address);
    if (!first) {
      assets.set(address, item);
    } else if (first.kind === 'airdrop' && item.kind === 'token') {
      assets.set(address, { ...item, rank: first.rank, airdrop: first.airdrop });
    } else if (first.kind === 'token' && !first.airdrop && item.kind === 'airdrop') {
      assets.set(address, { ...first, airdrop: item.airdrop });
    }
  }
  return [...assets.values()];
}

const participationOf = ({ token, airdrop }: RecommendationItem) =>
  Math.max(token?.participantCount ?? 0, airdrop?.claimedCount ?? 0);

/** What people take part in, the most popular first. */
export const projectTrendingAssets = (items: readonly RecommendationItem[]): RecommendationItem[] =>
  projectRecommendedAssets(items)
    .filter((item) => participationOf(item) > 0 || item.tags.includes('HOT'))
    .sort((a, b) => participationOf(b) - participationOf(a));

/** What was shown stays as it is; only new items are added. */
export function mergeRecommendationItems(
  existing: readonly RecommendationItem[],
  incoming: readonly RecommendationItem[],
): RecommendationItem[] {
  const keys = new Set(existing.map(recommendationKey));
  const isNew = (item: RecommendationItem) => {
    const key = recommendationKey(item);
    return !keys.has(key) && keys.add(key);
  };
  return [...existing, ...incoming.filter(isNew)];
}

const scopes: Partial<Record<number, RegionScope>> = { 1: 'province', 2: 'country', 3: 'more' };

/** One header at most: above the first item whose region has a name. */
export function buildRecommendationRows(
  items: readonly RecommendationItem[],
  regionMode: string | undefined,
): RecommendationRow[] {
  const scopeOf = ({ rank }: RecommendationItem) =>
    regionMode === 'REGIONAL' && rank != null && rank >= 0 && rank <= 3
      ? scopes[rank] // none in the user's own city
      : 'global';
  const rows: RecommendationRow[] = items.map((item) => ({ kind: 'item', item }));
  const start = items.findIndex(scopeOf);
  const scope = items[start] && scopeOf(items[start]);
  return scope ? rows.toSpliced(start, 0, { kind: 'range', scope }) : rows;
}

export function filterRecommendations(items: readonly RecommendationItem[], searchQuery: string) {
  const query = searchQuery.trim().toLowerCase();
  if (query === '') return items;
  return items.filter(({ merchant, token, airdrop }) =>
    [merchant?.name, token?.name, airdrop?.tokenName].some((name) =>
      name?.toLowerCase().includes(query),
    ),
  );
}

/** The merchants behind the items, each once, as its last item describes it. */
export const recommendedIssuers = (items: readonly RecommendationItem[]) => [
  ...new Map(items.flatMap(({ merchant }) => (merchant ? [[merchant.id, merchant]] : []))).values(),
];
