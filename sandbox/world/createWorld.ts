/*
 * Sets up the state that the sandbox works on: tables of records, plus settings, a clock, a push
 * box and chat rooms. createTables makes the empty tables, and createWorld joins them with the
 * rest into one flat object. The chat rooms are given the same tables and the same clock as the
 * world, so they work on its records and its time rather than on copies.
 */
import { type ChatRooms, createRooms } from '../matrix/createRooms';
import { type Clock, createClock } from './clock';
import { createPushBox, type PushBox } from './pushBox';
import type * as records from './records';
import { Table } from './table';

/**
 * A table added in createTables becomes part of this type by itself. The four members listed here
 * are made in createWorld, so a new one has to be added in both places.
 */
export type World = ReturnType<typeof createTables> & {
  settings: records.Settings;
  clock: Clock;
  pushes: PushBox;
  rooms: ChatRooms;
};

/**
 * Each call makes new tables, so two worlds share no records.
 */
function createTables() {
  return {
    accounts: new Table<records.Account>(),
    credentials: new Table<records.Credential>(),
    challenges: new Table<records.Challenge>(),
    authorizations: new Table<records.Authorization>(),
    socialIdentities: new Table<records.SocialIdentity>(),
    socialFlows: new Table<records.SocialFlow>(),
    sessions: new Table<records.Session>(),
    signInFailures: new Table<records.SignInFailures>(),
    mailCodes: new Table<records.MailCode>(),
    emailChanges: new Table<records.EmailChange>(),
    webLogins: new Table<records.WebLogin>(),
    accountActions: new Table<records.AccountAction>(),
    media: new Table<records.Media>(),
    pushDevices: new Table<records.PushDevice>(),

    merchants: new Table<records.Merchant>(),
    subWallets: new Table<records.SubWallet>(),
    staff: new Table<records.Staff>(),
    tokens: new Table<records.Token>(),
    holdings: new Table<records.Holding>(),

    operations: new Table<records.Operation>(),
    transactions: new Table<records.Transaction>(),
    orders: new Table<records.Order>(),
    paymentSessions: new Table<records.PaymentSessionRecord>(),
    directTransfers: new Table<records.DirectTransfer>(),
    gifts: new Table<records.Gift>(),
    discards: new Table<records.Discard>(),
    notices: new Table<records.Notice>(),
    staffNotices: new Table<records.StaffNotice>(),

    airdrops: new Table<records.Airdrop>(),
    dropboxRows: new Table<records.DropboxRow>(),
    campaigns: new Table<records.CampaignRecord>(),
    participations: new Table<records.Participation>(),
    publicClaims: new Table<records.PublicClaim>(),
    reservations: new Table<records.Reservation>(),
    ticketSessions: new Table<records.TicketSessionRow>(),
    tickets: new Table<records.Ticket>(),
    ticketOrders: new Table<records.TicketOrderRow>(),
    memberships: new Table<records.Membership>(),

    friendships: new Table<records.Friendship>(),
    remarks: new Table<records.Remark>(),
    blocks: new Table<records.Block>(),
    reports: new Table<records.Report>(),
    groups: new Table<records.Group>(),
    answeredRequests: new Table<records.AnsweredRequest>(),
    merchantRooms: new Table<records.MerchantRoom>(),
    posts: new Table<records.Post>(),
    traces: new Table<records.Trace>(),
    favorites: new Table<records.Favorite>(),
    comments: new Table<records.Comment>(),
    likes: new Table<records.Like>(),
  };
}

/** One state behind all endpoints; empty until a seed fills it. */
export function createWorld(): World {
  // Kept in a variable because the rooms need the very tables that go into the result; a second
  // call would give them empty ones of their own.
  const tables = createTables();
  const clock = createClock();
  // strongAuthFromCents is 10000 cents, that is 100.00. clockOffsetMs starts at 0 like the clock's
  // own offset, but the two are separate values: changing the setting does not move the clock
  // without a call to its setOffset.
  return {
    ...tables,
    settings: {
      id: 'settings',
      settleMs: 1500,
      settleTo: 'SUCCEEDED',
      strongAuthFromCents: 100_00,
      directCollect: false,
      groupsEnabled: true,
      discardAvailable: true,
      clockOffsetMs: 0,
    },
    clock,
    pushes: createPushBox(),
    rooms: createRooms({ ...tables, clock }),
  };
}
