import type {
  Address,
  MerchantAirdrop,
  MerchantFeedEntry,
  TokenBalance,
} from '@/services/api/types';

import type { ListedToken } from '../../tokens/types';

export const feedEntryKey = ({
  kind,
  airdrop,
  distribution,
  token,
  createdAt,
}: MerchantFeedEntry) =>
  `${kind}-${airdrop?.id || distribution?.id || token?.contractAddress?.toLowerCase() || createdAt}`;

const feedAddress = ({ airdrop, distribution, token }: MerchantFeedEntry) =>
  airdrop?.tokenAddress || distribution?.tokenAddress || token?.contractAddress || undefined;

/** What happened to one Token, the latest first. */
export type FeedGroup = {
  key: string;
  address?: Address;
  first: MerchantFeedEntry;
  /** The Token itself, where merchant or feed describe it. */
  card?: ListedToken;
  /** Each with the time of its entry. */
  airdrops: readonly MerchantAirdrop[];
};

export function groupFeed(
  entries: readonly MerchantFeedEntry[],
  tokens: ReadonlyMap<string, TokenBalance>,
): FeedGroup[] {
  // A Token that was issued anew has another address, but is the same to people.
  const logicalIds = new Map<string, string>();
  for (const entry of entries) {
    const address = feedAddress(entry)?.toLowerCase();
    if (address && entry.logicalTokenId) logicalIds.set(address, entry.logicalTokenId);
  }
  const groups = new Map<string, MerchantFeedEntry[]>();
  for (const entry of entries) {
    const address = feedAddress(entry)?.toLowerCase();
    const idOfAddress = address && (logicalIds.get(address) ?? address);
    const key = entry.logicalTokenId || idOfAddress || feedEntryKey(entry);
    groups.set(key, [...(groups.get(key) ?? []), entry]);
  }
  return [...groups].map(([key, ofGroup]) => {
    const [first] = ofGroup as [MerchantFeedEntry];
    const address =
      ofGroup.find(({ assetAddress }) => assetAddress)?.assetAddress ??
      ofGroup.find(({ token }) => token)?.token?.contractAddress ??
      feedAddress(first);
    return {
      key,
      address,
      first,
      card: address ? cardOf(ofGroup, address, tokens) : undefined,
      airdrops: ofGroup.flatMap(({ airdrop, createdAt }) =>
        airdrop ? { ...airdrop, createdAt } : [],
      ),
    };
  });
}

function cardOf(
  entries: readonly MerchantFeedEntry[],
  contractAddress: Address,
  tokens: ReadonlyMap<string, TokenBalance>,
): ListedToken | undefined {
  const listed = tokens.get(contractAddress.toLowerCase());
  if (listed) return listed;
  const described = entries.find(({ token }) => token);
  if (!described?.token) return undefined;
  return { token: { ...described.token, contractAddress, createdAt: described.createdAt } };
}

/** The airdrop that a group offers: one that can be had before one that the user has. */
export const chooseAirdrop = ({
  first,
  airdrops,
}: Pick<FeedGroup, 'first' | 'airdrops'>): MerchantAirdrop | undefined =>
  airdrops.find(({ myStatus, claimPending }) => myStatus === 'CLAIMABLE' || claimPending) ??
  airdrops.find(({ myStatus }) => myStatus === 'CLAIMED') ??
  (first.airdrop && airdrops[0]);
