/*
 * Seeds what shops give away: airdrops, the dropbox rows that carry them to people, campaigns, and
 * public claims. An offer names a Token and an amount, and the shop is read from the Token's
 * record, so shops, people and Tokens have to be there first. Within the seed, airdrops lead,
 * because the dropbox rows take their titles and the other accounts are offered two of them.
 */
import { offerAirdrop } from '../world/claims';
import type { World } from '../world/createWorld';
import { idOf } from '../world/ids';
import type { CampaignRecord, DropboxRow, PublicClaim } from '../world/records';
import { daysAgo, inDays } from './past';
import { accountId } from './people';
import { tokenAddress } from './tokens';

/**
 * `token` is the short name from the Token seed, not an address; `cents` is the amount given.
 */
type Offer = { token: string; cents: number };

/**
 * Swaps the short name for the address and adds the shop that the Token belongs to. The `!` takes
 * for granted that the Token has been seeded.
 */
const offered = (world: World, { token, cents }: Offer) => {
  const tokenId = tokenAddress(token);
  return { tokenAddress: tokenId, merchantId: world.tokens.get(tokenId)!.merchantId, cents };
};

function seedAirdrops(world: World) {
  // `ends` counts days from now, and below zero it is over: `matinee` ended four days ago.
  // `claimed` enters Alice and Bob as claimants, which has to agree with Alice's CLAIMED row for
  // `bowl` in seedDropbox.
  const airdrops: Record<string, Offer & { title: string; ends: number; claimed?: true }> = {
    slice: { token: 'cafeGift', cents: 500, title: 'A slice of cake on the house', ends: 12 },
    bouquet: { token: 'greeting', cents: 100, title: 'Flowers for the weekend', ends: 5 },
    bowl: {
      token: 'topping',
      cents: 100,
      title: 'Toppings for night owls',
      ends: 9,
      claimed: true,
    },
    matinee: { token: 'cinemaGift', cents: 300, title: 'Sunday matinee', ends: -4 },
  };
  for (const [name, { title, ends, claimed, ...offer }] of Object.entries(airdrops)) {
    world.airdrops.put({
      id: idOf(`airdrop:${name}`),
      ...offered(world, offer),
      title,
      quota: 200,
      claimedBy: claimed ? [accountId('alice'), accountId('bob')] : [],
      claimedByOthers: 37,
      expiresAt: inDays(world, ends),
      createdAt: inDays(world, -10),
    });
  }
}

function seedDropbox(world: World) {
  // `airdrop` is a key of the airdrops above and `days` the age of the row. Rows without an
  // airdrop bring a body of their own.
  const rows: Record<string, Offer & { airdrop?: string; days: number } & Partial<DropboxRow>> = {
    slice: { token: 'cafeGift', cents: 500, airdrop: 'slice', days: 1 },
    bouquet: { token: 'greeting', cents: 100, airdrop: 'bouquet', days: 2 },
    thanks: {
      token: 'espresso',
      cents: 250,
      days: 3,
      type: 'AIRDROP_RECEIVE',
      body: 'Thank you for your tenth cup.',
      expiresAt: undefined,
    },
    waiting: {
      token: 'bookGift',
      cents: 1000,
      days: 4,
      body: 'A book for the rainy days',
      claimStatus: 'PROCESSING',
    },
    failed: {
      token: 'bookGift',
      cents: 1000,
      days: 6,
      body: 'Your reward for the reading weeks',
      claimStatus: 'FAILED',
      errorMessage: 'The transfer did not go through',
    },
    bowl: { token: 'topping', cents: 100, airdrop: 'bowl', days: 8, claimStatus: 'CLAIMED' },
    matinee: {
      token: 'cinemaGift',
      cents: 300,
      airdrop: 'matinee',
      days: 14,
      claimStatus: 'EXPIRED',
    },
  };
  for (const [name, { token, cents, airdrop, days, ...given }] of Object.entries(rows)) {
    // Undefined for a row without an airdrop. An airdrop name that isn't found raises no error
    // either; the row just has no body.
    const title = airdrop && world.airdrops.get(idOf(`airdrop:${airdrop}`))?.title;
    // A row lasts 12 days from its creation: `slice`, a day old, has 11 left, while `matinee`, at
    // 14 days, ran out 2 days ago, in line with its EXPIRED. `thanks` writes `expiresAt:
    // undefined` because the key, spread last, takes the default away; leaving it out would keep
    // the date. `claimedAt` is set for CLAIMED rows alone, a day after arrival: `bowl` came 8 days
    // ago and was claimed 7 days ago.
    world.dropboxRows.put({
      id: idOf(`dropbox:${name}`),
      accountId: accountId('alice'),
      airdropId: airdrop && idOf(`airdrop:${airdrop}`),
      type: 'AIRDROP_DROPBOX',
      body: title,
      claimStatus: 'UNCLAIMED',
      ...(given.claimStatus === 'CLAIMED' && { claimedAt: inDays(world, -days + 1) }),
      tokenAddress: tokenAddress(token),
      cents,
      expiresAt: inDays(world, 12 - days),
      createdAt: inDays(world, -days),
      ...given,
    });
  }
}

function seedCampaigns(world: World) {
  // `ends` is again in days from now. `summer` is the one that is over, by three days.
  const campaigns: Record<
    string,
    Offer & Pick<CampaignRecord, 'name' | 'type'> & { ends: number }
  > = {
    welcome: {
      token: 'espresso',
      cents: 500,
      name: 'Two cups to start with',
      type: 'AIRDROP',
      ends: 20,
    },
    reading: { token: 'bookGift', cents: 1000, name: 'Reading weeks', type: 'CASHBACK', ends: 11 },
    friends: { token: 'topping', cents: 100, name: 'Bring a friend', type: 'REFERRAL', ends: 30 },
    summer: {
      token: 'cinemaGift',
      cents: 400,
      name: 'Summer nights',
      type: 'FLASH_SALE',
      ends: -3,
    },
  };
  for (const [name, { ends, token, cents, ...campaign }] of Object.entries(campaigns)) {
    // The status is ACTIVE for each of them, `summer` too, so only `endTime` shows that a campaign
    // has ended.
    world.campaigns.put({
      id: idOf(`campaign:${name}`),
      ...offered(world, { token, cents }),
      status: 'ACTIVE',
      description: 'Join, and the reward is yours. One for each person, while it lasts.',
      startTime: inDays(world, -15),
      endTime: inDays(world, ends),
      ...campaign,
    });
  }
  // Alice has already joined this one. The campaign id is built again from the key `reading`, so
  // the two have to be renamed together.
  world.participations.put({
    id: idOf('participation:reading'),
    campaignId: idOf('campaign:reading'),
    accountId: accountId('alice'),
    createdAt: inDays(world, -2),
  });
}

/** Links that anybody may open; one for each thing that can stand in the way. */
function seedPublicClaims(world: World) {
  // Each entry changes what it needs of the defaults below. `open` changes nothing: it started 5
  // days ago, runs for 25 more and has 120 left. `soldOut` sets `remaining` to 0, and `upcoming`
  // moves the start 3 days ahead.
  const claims: Record<string, Offer & Pick<PublicClaim, 'title'> & Partial<PublicClaim>> = {
    open: { token: 'espresso', cents: 250, title: 'Your first espresso' },
    paused: { token: 'greeting', cents: 100, title: 'Flowers, soon again', status: 'PAUSED' },
    ended: { token: 'cinemaGift', cents: 500, title: 'Opening night', status: 'ENDED' },
    upcoming: {
      token: 'topping',
      cents: 100,
      title: 'Next week’s bowl',
      startsAt: inDays(world, 3),
    },
    soldOut: { token: 'bookGift', cents: 1000, title: 'Poetry for all', remaining: 0 },
    members: {
      token: 'member',
      cents: 100,
      title: 'A month for members',
      requiredMembership: 'MEMBER',
    },
    vip: { token: 'cafeGift', cents: 2000, title: 'Brunch for VIPs', requiredMembership: 'VIP' },
    welcome: { token: 'cafeGift', cents: 500, title: 'Welcome to the Corner Cafe', welcome: true },
  };
  for (const [name, { token, cents, ...claim }] of Object.entries(claims)) {
    const offer = offered(world, { token, cents });
    // The artwork is the cover of the shop, found through the Token, so a claim needs no picture
    // of its own.
    world.publicClaims.put({
      id: idOf(`public-claim:${name}`),
      ...offer,
      artworkUrl: world.merchants.get(offer.merchantId)!.coverUrl,
      remaining: 120,
      status: 'ACTIVE',
      startsAt: inDays(world, -5),
      expiresAt: inDays(world, 25),
      welcome: false,
      ...claim,
    });
  }
}

/** Alice's dropbox shows every state; everybody else got what is on offer now. */
function offerToOthers(world: World) {
  // Both are still running, with 12 and 5 days to go.
  for (const name of ['slice', 'bouquet']) {
    const airdrop = world.airdrops.get(idOf(`airdrop:${name}`))!;
    // Alice is left out because seedDropbox has already written her rows for these two.
    for (const account of world.accounts.filter(({ handle }) => handle !== 'alice')) {
      // Goes through the world's own function, with the clock a day back, since the call takes no
      // date.
      daysAgo(world, 1, () => offerAirdrop(world, airdrop, account));
    }
  }
}

export function seedOffers(world: World) {
  seedAirdrops(world);
  seedDropbox(world);
  offerToOthers(world);
  seedCampaigns(world);
  seedPublicClaims(world);
}
