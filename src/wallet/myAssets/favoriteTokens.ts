import { nowInSeconds } from '@/tokens/nowInSeconds';
import { compareTokenNames } from '@/tokens/tokenOrder';
import { accepted } from '@/services/api/accepted';
import type * as assets from '@/services/api/assets';
import type * as ledgerProfiles from '@/services/api/ledgerProfiles';
import type { ConsumerCard, EffectiveAsset } from '@/services/api/types';

/** What a row of My Assets shows: a held Token, or a favourite one that isn't held. */
export type AssetRow = Pick<
  EffectiveAsset,
  'merchant' | 'token' | 'balance' | 'cumulativeInterest'
>;

const PAGE_SIZE = 50;
const CARDS_AT_ONCE = 4;

type Server = Pick<typeof ledgerProfiles, 'getLedgerUserFavorites'> &
  Pick<typeof assets, 'getConsumerCardDetail'>;

type Search = {
  userId: string;
  /** In lower case. */
  heldAddresses: ReadonlySet<string>;
  /** What is known of these Tokens already, by the addresses of the favourites. */
  cards: Map<string, ConsumerCard>;
  isCurrent: () => Promise<boolean>;
};

/** The favourite Tokens that the user could still get; none once nobody waits for them any more. */
export async function loadFavoriteTokenRows(
  server: Server,
  { userId, heldAddresses, cards, isCurrent }: Search,
): Promise<AssetRow[]> {
  const rows: AssetRow[] = [];
  const seen = new Set(heldAddresses);
  const cursors = new Set<string>();
  let cursor: string | undefined;
  do {
    if (cursor) cursors.add(cursor);
    const page = await accepted(
      server.getLedgerUserFavorites(userId, { cursor, limit: PAGE_SIZE }),
    );
    const addresses = page.items.flatMap(({ targetType, availability, targetId }) => {
      const isThere = targetType === 'TOKEN' && availability === 'AVAILABLE' && targetId;
      return isThere && !seen.has(targetId.toLowerCase()) ? [targetId] : [];
    });
    const unknown = addresses.filter((address) => !cards.has(address));
    for (let next = 0; next < unknown.length; next += CARDS_AT_ONCE) {
      if (!(await isCurrent())) return [];
      await Promise.all(
        unknown.slice(next, next + CARDS_AT_ONCE).map(async (address) => {
          cards.set(address, await accepted(server.getConsumerCardDetail(address)));
        }),
      );
    }
    for (const favorite of addresses) {
      const card = cards.get(favorite);
      const address = card?.contractAddress.toLowerCase();
      if (!card || !address || seen.has(address) || !isObtainable(card)) continue;
      seen.add(address);
      rows.push(favoriteTokenRow(card));
    }
    cursor = page.nextCursor;
  } while (cursor && !cursors.has(cursor) && (await isCurrent()));
  return rows.sort((a, b) => compareTokenNames(a.token, b.token));
}

const isObtainable = ({ isExpired, expiryTime, balance }: ConsumerCard) =>
  !isExpired && (!expiryTime || expiryTime > nowInSeconds()) && /^0+(\.0+)?$/.test(balance);

const favoriteTokenRow = ({ merchant, balance: _, ...token }: ConsumerCard): AssetRow => ({
  merchant: { ...merchant, businessType: '' },
  token: {
    ...token,
    contentImages: [],
    decimals: 2,
    transferable: false,
    interestEnabled: false,
    createdAt: '',
  },
  balance: '0',
});
