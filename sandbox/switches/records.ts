/*
 * Reads, changes and removes the sandbox's records by hand, and sets off what should follow from a
 * change. changeRecord resolves names, finds the record or makes one, merges the changes in,
 * stores the result and then runs the store's entry in `follow` with the earlier fields beside it.
 * Those entries mostly compare the two and start only what the difference calls for. Settings and
 * operations branch off early and are changed by functions of their own.
 */
import { refuse } from '../http/refuse';
import { announceDropboxRow, claimDropboxRow, offerAirdrop } from '../world/claims';
import type { World } from '../world/createWorld';
import type { FlowType } from '../world/flows';
import { acceptFriendship, announceFriendRequest, endFriendship } from '../world/friendships';
import { claimGift, isBeingClaimed, makeGift, returnGift } from '../world/gifts';
import { idOf, isUuid } from '../world/ids';
import { tellOwner } from '../world/ledger';
import { moveValue, settle } from '../world/moveValue';
import { payOrder } from '../world/payOrder';
import { accountByReference } from '../world/people';
import type * as records from '../world/records';
import { Table } from '../world/table';
import { cancelTicket, cancelTicketsOf, inviteToEvent } from '../world/tickets';
import { approvalWithCode } from './approvalCodes';
import { alwaysThere, makeRecord } from './newRecords';
import { type Changes, merged, resolveNames } from './readChanges';

type AnyRecord = { id: string; [field: string]: unknown };

function tableOf(world: World, store: string): Table<AnyRecord> {
  const table = (world as Record<string, unknown>)[store];
  return table instanceof Table ? table : refuse(404, `No such store: ${store}`);
}

export function readRecords(world: World, store: string, wanted: Record<string, string>) {
  const found = store === 'settings' ? [world.settings as AnyRecord] : tableOf(world, store).all();
  // Values are compared as text, so "100" finds cents of 100 and "true" finds true. An empty
  // `wanted` lets every record through.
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
  // The status is not among these changes: settle receives it once the other fields are in, and
  // without a string as status settle is not called.
  Object.assign(operation, changes);
  if (typeof status === 'string') settle(world, operation, status as records.Operation['status']);
  return operation;
}

function changeSettings(world: World, changes: Changes) {
  const unknown = Object.keys(changes).filter((name) => !(name in world.settings));
  if (unknown.length > 0) refuse(400, `No such settings: ${unknown.join(', ')}`);
  // With all names passed as `always`, a null is refused except for the nullable fields, such as
  // settleMs.
  Object.assign(world.settings, merged(world.settings, changes, Object.keys(world.settings)));
  world.clock.setOffset(world.settings.clockOffsetMs);
  return world.settings;
}

function tellAbout(
  world: World,
  { userId, subjectId }: Pick<records.Like, 'userId' | 'subjectId'>,
  event: 'LIKE' | 'COMMENT',
) {
  const ownerId = world.posts.get(subjectId)?.userId;
  const kind = ownerId ? 'POST' : 'FAVORITE';
  const owner = ownerId ?? world.favorites.get(subjectId)?.accountId;
  // resolveNames does not check a subjectId, so this is where a wrong one comes out; changeRecord
  // then takes the new like or comment back.
  if (!owner) return refuse(400, `subjectId: no post or favorite has the id ${subjectId}`);
  tellOwner(world, world.accounts.get(userId)!, { kind, id: subjectId, ownerId: owner }, event);
}

/**
 * `before` is a shallow copy of the earlier fields and empty for a new record, so an undefined id
 * in it means that the record has just been made.
 */
type Follow<Kind> = (world: World, record: Kind, before: Partial<Kind>) => unknown;
type FollowAll = {
  [Store in keyof World]?: World[Store] extends Table<infer Kind> ? Follow<Kind> : never;
};

/** What follows when a record is made or changed by hand; it may answer more than the record. */
const follow: FollowAll = {
  accounts(world, account, { nickname }) {
    if (account.nickname !== nickname) world.rooms.renameMember(account);
  },
  friendships(world, friendship, { id, status }) {
    const [requester, addressee] = [friendship.requesterId, friendship.addresseeId].map(
      (accountId) => world.accounts.get(accountId)!,
    );
    // Edits that leave the status alone cause nothing. Made as ACCEPTED, a friendship is accepted
    // without a request being announced here first.
    if (friendship.status === status) return;
    if (friendship.status === 'ACCEPTED') acceptFriendship(world, friendship, addressee!);
    if (friendship.status === 'PENDING' && !id) announceFriendRequest(world, friendship);
    if (friendship.status === 'REMOVED' && id) endFriendship(world, friendship, requester!);
  },
  groups: (world, group) => world.rooms.syncGroupRoom(group),
  gifts(world, given, { id, status = 'PENDING' }) {
    const wanted = given.status;
    // Puts the earlier status back, PENDING for a new gift, so that the functions below start from
    // it rather than from the wanted one. A new gift given as CLAIMED is thus made as PENDING,
    // claimed, and its operation settled as SUCCEEDED.
    given.status = status;
    const gift = id === undefined ? makeGift(world, given) : given;
    if (wanted === status) return;
    if (status !== 'PENDING') refuse(409, `This gift has ended: ${status}`);
    if (wanted === 'CLAIMED' || wanted === 'FAILED') {
      if (!isBeingClaimed(gift)) claimGift(world, gift);
      const outcome = wanted === 'CLAIMED' ? 'SUCCEEDED' : 'FAILED';
      settle(world, world.operations.get(gift.operationId!)!, outcome);
    } else returnGift(world, gift, wanted);
  },
  airdrops(world, airdrop, { id }) {
    if (id !== undefined) return;
    for (const account of world.accounts.all()) offerAirdrop(world, airdrop, account);
  },
  dropboxRows(world, row, { id, claimStatus }) {
    const wanted = row.claimStatus;
    if (id === undefined) return announceDropboxRow(world, row);
    const isPaid = wanted === 'CLAIMED' && claimStatus !== 'CLAIMED';
    // Goes on only when the row turns CLAIMED or turns FAILED: UNCLAIMED to FAILED claims it and
    // settles that as FAILED, while FAILED to FAILED stops here.
    if (!isPaid && (wanted !== 'FAILED' || claimStatus === 'FAILED')) return;
    const owner = world.accounts.get(row.accountId)!;
    settle(world, claimDropboxRow(world, owner, row), isPaid ? 'SUCCEEDED' : 'FAILED');
  },
  orders(world, order, { status = order.status }) {
    if (order.status === status || (order.status !== 'PAID' && order.status !== 'FAILED')) return;
    const outcome = order.status === 'PAID' ? 'SUCCEEDED' : 'FAILED';
    // Set back for the same reason as with gifts. An operation that the order already has is
    // settled; otherwise payOrder supplies one.
    order.status = status;
    const operation = world.operations.get(order.operationId ?? '') ?? payOrder(world, order);
    settle(world, operation, outcome);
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
  // An id in `before` ends this at once, so only a new comment tells the owner. `void` drops the
  // id, which changeRecord would otherwise answer instead of the record.
  comments: (world, comment, { id }) => void (id ?? tellAbout(world, comment, 'COMMENT')),
  likes: (world, like, { id }) => void (id ?? tellAbout(world, like, 'LIKE')),
  webLogins: (world, login) => approvalWithCode(world, 'tavrin_web_login', login),
  accountActions: (world, action) => approvalWithCode(world, 'tavrin_merchant_action', action),
};

/** An account is found by its handle, too; a new one gets the name that it was called by. */
function findOrName(world: World, store: string, id: string): { id: string; handle?: string } {
  if (store !== 'accounts' || world.accounts.get(id)) return { id };
  const found = accountByReference(world, id);
  if (found) return { id: found.id };
  // A UUID is used as the id and leaves the handle to the defaults, which take its first 8
  // characters; any other name gives both the id and the handle.
  return isUuid(id) ? { id } : { id: idOf(`account:${id}`), handle: id };
}

/** Merges the changes into a record, or makes a whole one around them when it is missing. */
export function changeRecord(world: World, store: string, name: string, given: Changes) {
  if (store === 'settings') return changeSettings(world, given);
  const changes = resolveNames(world, given);
  if (store === 'operations') return changeOperation(world, name, changes);
  const table = tableOf(world, store);
  const { id, ...named } = findOrName(world, store, name);
  const present = table.get(id);
  // Copied now, because `replaced` empties and refills the present object itself.
  const before = { ...present };
  // The id comes last, so one among the changes cannot move the record.
  const wanted = { ...named, ...changes, id };
  const basis = present ?? makeRecord(world, store, wanted);
  const record = merged(
    basis,
    wanted,
    alwaysThere(world, store, { ...basis, ...wanted }),
  ) as AnyRecord;
  table.put(present ? replaced(present, record) : record);
  try {
    const after = follow[store as keyof World] as Follow<AnyRecord> | undefined;
    return after?.(world, table.get(id)!, before) ?? table.get(id);
  } catch (error) {
    // Takes back the change to this record when its `follow` entry throws, as it does for a gift
    // that has ended; a new record leaves the table again.
    if (present) replaced(present, before as AnyRecord);
    else table.remove(id);
    throw error;
  }
}

/** Others hold on to the record itself, so its content changes. */
function replaced(record: AnyRecord, content: AnyRecord) {
  // Fields that merged dropped would survive Object.assign alone. `content` must be another object
  // than `record`, or this would empty it too.
  for (const field of Object.keys(record)) delete record[field];
  return Object.assign(record, content);
}

export function removeRecord(world: World, store: string, name: string) {
  const { id } = findOrName(world, store, name);
  tableOf(world, store).remove(id);
}
