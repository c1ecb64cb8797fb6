/*
 * Builds whole records for the sandbox's tables out of a few given fields. Each template names the
 * fields a caller must give and has a function that works out the rest from the world, the new id
 * and those fields. The types tie the two together, so that a template leaving out a required
 * field does not compile. addRecord puts the result straight into its table, while makeRecord and
 * alwaysThere serve callers that merge and store by themselves.
 */
import { refuse } from '../http/refuse';
import { DAY_MS } from '../world/clock';
import type { World } from '../world/createWorld';
import { newAddress, newId } from '../world/ids';
import { newAccountFields } from '../world/people';
import { mediaUrl } from '../world/publicOrigin';
import type * as records from '../world/records';
import { directRoomOf, groupRoomOf } from '../world/rooms';
import type { Table } from '../world/table';
import { newTicketCode } from '../world/tickets';

/**
 * Keeps the fields of a record that cannot be undefined; optional ones drop out because their key
 * maps to never. A field that may be null stays, which is why the merchants template has to spell
 * out `businessHours: null`.
 */
type Always<Kind> = {
  [Field in keyof Kind as undefined extends Kind[Field] ? never : Field]: Kind[Field];
};
/**
 * What a defaults function may read: the id and the fields listed as needs. Reading another field
 * does not compile, since nobody has to give it.
 */
type Known<Kind, Needs extends keyof Kind> = Pick<Kind, Needs | ('id' & keyof Kind)>;

type NewRecord<Kind> = {
  /** What whoever makes one has to say. */
  needs: readonly string[];
  /** Everything else that such a record always has. */
  defaults(world: World, given: Kind): object;
};

/**
 * Two calls, because TypeScript cannot infer one type argument while another is written out: Kind
 * is named in the first, Needs is inferred from the list in the second. `const` keeps the list's
 * literal names, and with them the compiler demands from `defaults` every required field that is
 * neither a need nor the id.
 */
const made =
  <Kind>() =>
  <const Needs extends keyof Kind & string>(
    needs: readonly Needs[],
    defaults: (world: World, given: Known<Kind, Needs>) => Omit<Always<Kind>, Needs | 'id'>,
  ): NewRecord<Kind> => ({ needs, defaults });

/**
 * The token has to be in the world before anything that is made for it, or this throws a
 * TypeError. For changeRecord, resolveNames refuses an unknown tokenAddress first; callers of
 * addRecord must mind the order themselves.
 */
const issuerIdOf = (world: World, tokenAddress: string) =>
  world.tokens.get(tokenAddress)!.merchantId;

/** The records that can be made by hand; all others come into being through the endpoints. */
const newRecords: {
  /**
   * Ties each template to the record type of its table. Members of World that are no tables map to
   * never and so cannot have one.
   */
  [Store in keyof World]?: World[Store] extends Table<infer Kind> ? NewRecord<Kind> : never;
} = {
  accounts: made<records.Account>()([], (_, { id }) => ({
    ...newAccountFields(),
    handle: id.slice(0, 8),
    nickname: id.slice(0, 8),
  })),
  merchants: made<records.Merchant>()([], (_, { id }) => ({
    name: `Shop ${id.slice(0, 8)}`,
    wallet: newAddress(),
    logoUrl: mediaUrl(`logo-${id}-star.svg`),
    coverUrl: mediaUrl(`shop-${id}-star.svg`),
    businessType: 'retail_general',
    businessHours: null,
    timeZone: 'America/Toronto',
    address: '1 King Street West, Toronto, Ontario',
    street: '1 King Street West',
    city: 'Toronto',
    province: 'Ontario',
    postalCode: 'M5H 1A1',
    countryCode: 'CA',
    website: '',
    contactPhone: '',
    messageEntryVisible: true,
    tier: 'STANDARD',
    active: true,
  })),
  subWallets: made<records.SubWallet>()(['merchantId'], () => ({
    label: 'Till',
    wallet: newAddress(),
  })),
  staff: made<records.Staff>()(['accountId', 'merchantId'], () => ({
    role: 'MASTER',
    capabilities: { canRedeem: true, canDistribute: true, canViewInventory: true },
  })),
  tokens: made<records.Token>()(['merchantId'], ({ clock }, { id }) => ({
    recordId: newId(),
    logicalTokenId: newId(),
    name: `Card ${id.slice(2, 8)}`,
    symbol: 'CARD',
    type: 'GIFT_CARD',
    description: '',
    imageUrl: mediaUrl(`token-${id}-gift.svg`),
    contentImages: [],
    totalSupplyCents: 1_000_000_00,
    transferable: true,
    redeemable: true,
    interestEnabled: false,
    discountPeriods: [],
    createdAt: clock.isoNow(),
  })),
  holdings: made<records.Holding>()(['wallet', 'tokenAddress'], ({ clock }) => ({
    cents: 0,
    locked: [],
    interestCents: 0,
    lastSyncedAt: clock.isoNow(),
    lastActivityAt: clock.isoNow(),
  })),

  gifts: made<records.Gift>()(
    ['senderId', 'recipientId', 'tokenAddress'],
    ({ clock }, { senderId, recipientId }) => ({
      kind: 'GIFT',
      status: 'PENDING',
      roomId: directRoomOf(senderId, recipientId),
      cents: 100,
      createdAt: clock.isoNow(),
      expiresAt: clock.isoIn(DAY_MS),
    }),
  ),
  notices: made<records.Notice>()(['accountId', 'kind'], ({ clock }) => ({
    createdAt: clock.isoNow(),
  })),
  airdrops: made<records.Airdrop>()(['tokenAddress'], (world, { tokenAddress }) => ({
    merchantId: issuerIdOf(world, tokenAddress),
    title: 'On the house',
    cents: 100,
    quota: 100,
    claimedBy: [],
    claimedByOthers: 0,
    createdAt: world.clock.isoNow(),
  })),
  dropboxRows: made<records.DropboxRow>()(['accountId', 'tokenAddress'], ({ clock }) => ({
    type: 'AIRDROP_DROPBOX',
    claimStatus: 'UNCLAIMED',
    cents: 100,
    createdAt: clock.isoNow(),
  })),
  campaigns: made<records.CampaignRecord>()(['tokenAddress'], (world, { tokenAddress }) => ({
    merchantId: issuerIdOf(world, tokenAddress),
    name: 'Special days',
    type: 'AIRDROP',
    status: 'ACTIVE',
    description: 'Join, and the reward is yours.',
    startTime: world.clock.isoIn(-DAY_MS),
    endTime: world.clock.isoIn(30 * DAY_MS),
    cents: 100,
  })),
  participations: made<records.Participation>()(['accountId', 'campaignId'], ({ clock }) => ({
    createdAt: clock.isoNow(),
  })),
  publicClaims: made<records.PublicClaim>()(['tokenAddress'], (world, { tokenAddress }) => ({
    merchantId: issuerIdOf(world, tokenAddress),
    title: 'For whoever comes first',
    cents: 100,
    remaining: 100,
    status: 'ACTIVE',
    startsAt: world.clock.isoIn(-DAY_MS),
    expiresAt: world.clock.isoIn(30 * DAY_MS),
    welcome: false,
  })),
  ticketSessions: made<records.TicketSessionRow>()(['merchantId'], ({ clock }) => ({
    title: 'An evening out',
    venue: 'Main hall',
    startsAt: clock.isoIn(7 * DAY_MS),
    endsAt: clock.isoIn(7.1 * DAY_MS),
    timeZone: 'America/Toronto',
    opensAt: clock.isoIn(-DAY_MS),
    personLimit: 1,
    capacity: 100,
    tiers: [{ id: newId(), name: 'Seat' }],
  })),
  tickets: made<records.Ticket>()(['accountId', 'sessionId'], (world, { sessionId }) => ({
    tierId: world.ticketSessions.get(sessionId)!.tiers[0]!.id,
    state: 'AVAILABLE',
    createdAt: world.clock.isoNow(),
    ...newTicketCode(world),
  })),
  memberships: made<records.Membership>()(['accountId', 'merchantId'], ({ clock }) => ({
    state: 'ACTIVE',
    level: 'MEMBER',
    validUntil: clock.isoIn(365 * DAY_MS),
    history: [],
  })),

  friendships: made<records.Friendship>()(['requesterId', 'addresseeId'], ({ clock }) => ({
    status: 'PENDING',
    source: 'SEARCH',
    createdAt: clock.isoNow(),
  })),
  remarks: made<records.Remark>()(['accountId', 'targetId', 'remark'], () => ({})),
  blocks: made<records.Block>()(['accountId', 'blockedId'], ({ clock }) => ({
    blockedType: 'user',
    createdAt: clock.isoNow(),
  })),
  groups: made<records.Group>()([], ({ clock }, { id }) => ({
    name: 'New group',
    kind: 'PERSONAL',
    status: 'ACTIVE',
    syncing: false,
    roomId: groupRoomOf(id),
    members: [],
    muted: [],
    createdAt: clock.isoNow(),
  })),
  posts: made<records.Post>()(['userId'], ({ clock }) => ({
    createdAt: clock.isoNow(),
    text: '',
    images: [],
    visibility: 'PUBLIC',
    version: 1,
  })),
  traces: made<records.Trace>()(['userId', 'tokenAddress'], (world, { tokenAddress }) => ({
    createdAt: world.clock.isoNow(),
    type: 'CONSUME',
    note: '',
    title: world.tokens.get(tokenAddress)!.name,
    visibility: 'PUBLIC',
    version: 1,
    cents: 100,
  })),
  favorites: made<records.Favorite>()(['accountId', 'targetType', 'targetId'], ({ clock }) => ({
    createdAt: clock.isoNow(),
  })),
  comments: made<records.Comment>()(['userId', 'subjectId'], ({ clock }) => ({
    text: 'Nice',
    createdAt: clock.isoNow(),
  })),
  likes: made<records.Like>()(['userId', 'subjectId'], () => ({})),

  socialIdentities: made<records.SocialIdentity>()(['name'], () => ({})),
  webLogins: made<Pick<records.WebLogin, 'id'>>()([], () => ({})),
  accountActions: made<Pick<records.AccountAction, 'id'>>()([], () => ({})),
};

/**
 * For lookups by a store name known only at run time: the record type is lost but for its id, and
 * undefined stands for a store without a template.
 */
type AnyNewRecord = NewRecord<{ id: string }> | undefined;

type RecordOf<Store extends keyof World> = World[Store] extends Table<infer Kind> ? Kind : never;

/** Adds a record to the world that is whole whatever was given; nothing follows from it. */
export function addRecord<Store extends keyof World>(
  world: World,
  store: Store,
  given: Partial<RecordOf<Store>> & { id: string },
): RecordOf<Store> {
  const table = world[store] as Table<{ id: string }>;
  // What was given is spread last and so wins over the defaults: a gift given 500 cents keeps them
  // instead of getting 100. The type of `given` does not ask for the needs, so forgetting one
  // shows only at run time, as makeRecord's refusal.
  return table.put({ ...makeRecord(world, store, given), ...given }) as RecordOf<Store>;
}

/** The fields without which the world cannot read such a record. */
export function alwaysThere(world: World, store: string, record: { id: string }) {
  const template = newRecords[store as keyof World] as AnyNewRecord;
  // Runs the defaults just for their keys and drops the values, so `record` must already hold the
  // needs that they read, such as a ticket's sessionId. A notice gives accountId, kind and
  // createdAt. Without a template the list is empty, and merged then refuses no null.
  return template ? [...template.needs, ...Object.keys(template.defaults(world, record))] : [];
}

/** What a new record has beside what was given. */
export function makeRecord(world: World, store: string, given: { id: string }) {
  const { needs, defaults } =
    (newRecords[store as keyof World] as AnyNewRecord) ??
    refuse(400, `No record with the id ${given.id}, and only endpoints make new ${store}`);
  // All gaps are collected before refusing, so a gift given only its senderId is told of both
  // others: "New gifts need: recipientId, tokenAddress". This has to come before the defaults,
  // some of which read the needs.
  const missing = needs.filter((field) => !(field in given));
  if (missing.length > 0) refuse(400, `New ${store} need: ${missing.join(', ')}`);
  // The given fields steer the defaults but, apart from the id, do not come back; the caller lays
  // them over the result, addRecord by spreading and changeRecord through merged.
  return { id: given.id, ...defaults(world, given) };
}
