import { refuse } from '../http/refuse';
import { announceDropboxRow, offerAirdrop } from '../world/claims';
import type { World } from '../world/createWorld';
import type { FlowType } from '../world/flows';
import { acceptFriendship } from '../world/friendships';
import { makeGift, returnGift } from '../world/gifts';
import { moveValue, settle } from '../world/moveValue';
import type * as records from '../world/records';
import { Table } from '../world/table';
import { cancelTicket, cancelTicketsOf, inviteToEvent } from '../world/tickets';
import { approvalWithCode } from './approvalCodes';

type AnyRecord = { id: string; [field: string]: unknown };
type Changes = Record<string, unknown>;

function tableOf(world: World, store: string): Table<AnyRecord> {
  const table = (world as Record<string, unknown>)[store];
  return table instanceof Table ? table : refuse(404, `No such store: ${store}`);
}

export function readRecords(world: World, store: string, wanted: Record<string, string>) {
  const found = store === 'settings' ? [world.settings as AnyRecord] : tableOf(world, store).all();
  return found.filter((record) =>
    Object.entries(wanted).every(([field, value]) => String(record[field]) === value),
  );
}

/** Operations also answer to their idempotency key, and to "latest". */
function findOperation(world: World, id: string) {
  const { operations } = world;
  if (id === 'latest') return operations.all().at(-1);
  return operations.get(id) ?? operations.find(({ idempotencyKey }) => idempotencyKey === id);
}

/** Settles an operation by hand, or starts one that no endpoint starts, such as a bonus. */
function changeOperation(world: World, id: string, { status, ...changes }: Changes) {
  const given = changes as Partial<records.Operation>;
  const operation =
    findOperation(world, id) ??
    moveValue(world, {
      type: given.type as FlowType,
      token: world.tokens.get(given.tokenAddress ?? '') ?? refuse(400, 'Name a tokenAddress'),
      cents: given.cents ?? 0,
      from: given.fromWallet,
      to: given.toWallet ?? refuse(400, 'Name a toWallet'),
      idempotencyKey: id,
    });
  Object.assign(operation, changes);
  if (typeof status === 'string') settle(world, operation, status as records.Operation['status']);
  return operation;
}

function changeSettings(world: World, changes: Changes) {
  Object.assign(world.settings, changes);
  world.clock.setOffset(world.settings.clockOffsetMs);
  return world.settings;
}

type Follow<Kind> = (world: World, record: Kind, before: Partial<Kind>) => unknown;
type FollowAll = {
  [Store in keyof World]?: World[Store] extends Table<infer Kind> ? Follow<Kind> : never;
};

/** What follows when a record is made or changed by hand; it may answer more than the record. */
const follow: FollowAll = {
  accounts(world, account, { nickname }) {
    if (account.nickname !== nickname) world.rooms.renameMember(account);
  },
  friendships(world, friendship, { status }) {
    const isNew = friendship.status === 'ACCEPTED' && status !== 'ACCEPTED';
    if (isNew) acceptFriendship(world, friendship, world.accounts.get(friendship.addresseeId)!);
  },
  groups: (world, group) => world.rooms.syncGroupRoom(group),
  gifts(world, gift, { id, status }) {
    if (id === undefined) return makeGift(world, gift);
    const isReturned = ['DECLINED', 'REVOKED', 'EXPIRED'].includes(gift.status);
    if (status === 'PENDING' && isReturned) returnGift(world, gift, gift.status);
    return undefined;
  },
  airdrops(world, airdrop, { id }) {
    if (id !== undefined) return;
    for (const account of world.accounts.all()) offerAirdrop(world, airdrop, account);
  },
  dropboxRows(world, row, { id }) {
    if (id === undefined) announceDropboxRow(world, row);
  },
  ticketSessions(world, session, { cancelledAt, invited = [] }) {
    for (const accountId of session.invited ?? []) {
      if (!invited.includes(accountId)) inviteToEvent(world, session, accountId);
    }
    if (session.cancelledAt && !cancelledAt) cancelTicketsOf(world, session);
  },
  tickets(world, ticket, { state }) {
    if (ticket.state === 'CANCELLED' && state === 'AVAILABLE') cancelTicket(world, ticket);
  },
  webLogins: (world, login) => approvalWithCode(world, 'tavrin_web_login', login),
  accountActions: (world, action) => approvalWithCode(world, 'tavrin_merchant_action', action),
};

/** Merges the changes into a record, or makes it when it is missing. */
export function changeRecord(world: World, store: string, id: string, changes: Changes) {
  if (store === 'settings') return changeSettings(world, changes);
  if (store === 'operations') return changeOperation(world, id, changes);
  const table = tableOf(world, store);
  const before = { ...table.get(id) };
  const record = Object.assign(table.get(id) ?? table.put({ id }), changes, { id });
  const after = follow[store as keyof World] as Follow<AnyRecord> | undefined;
  return after?.(world, record, before) ?? record;
}

export function removeRecord(world: World, store: string, id: string) {
  tableOf(world, store).remove(id);
}
