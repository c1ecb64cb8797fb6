import { refuse } from '../http/refuse';
import { chatFriend, friendRequest, userHit, userProfile } from '../views/people';
import type { World } from '../world/createWorld';
import {
  acceptFriendship,
  endFriendship,
  friendRequestSources,
  friendsOf,
  isPartOf,
  requestFriendship,
} from '../world/friendships';
import { accountByReference } from '../world/people';
import type { Account } from '../world/records';
import { type Call, forAccounts } from './call';
import { choice, type Fields, fieldsOf, optionalText, text, texts } from './fields';
import { newestFirst } from './lists';

const BATCH = { min: 1, max: 50 };

export const findPerson = (world: World, reference: string) =>
  accountByReference(world, reference) ?? refuse(404, 'User not found');

function findFriendship({ world, account }: Call, friendshipId: string) {
  const friendship = world.friendships.get(friendshipId);
  return friendship && isPartOf(account)(friendship)
    ? friendship
    : refuse(404, 'Friendship not found');
}

/** A request that waits for the caller's answer. */
function waitingRequest(call: Call, friendshipId: string) {
  const friendship = findFriendship(call, friendshipId);
  const isWaiting = friendship.status === 'PENDING' && friendship.addresseeId === call.account.id;
  return isWaiting ? friendship : refuse(409, 'This request was answered already');
}

function setRemark(world: World, account: Account, targetId: string, remark: string | undefined) {
  const id = `${account.id}:${targetId}`;
  if (remark) world.remarks.put({ id, accountId: account.id, targetId, remark });
  else world.remarks.remove(id);
}

function remarksOf(call: Call, items: unknown) {
  if (!Array.isArray(items) || items.length < BATCH.min || items.length > BATCH.max) {
    return refuse(400, 'items must hold 1 to 50 remarks');
  }
  return items.map(fieldsOf).map((item: Fields) => {
    const { requesterId, addresseeId } = findFriendship(call, text(item, 'friendshipId'));
    const targetId = requesterId === call.account.id ? addresseeId : requesterId;
    return { targetId, remark: optionalText(item, 'remark') };
  });
}

/** Handle, nickname and e-mail find a person, unless their settings close that way. */
function isFoundBy(person: Account, search: string) {
  const { findById, findByName, findByEmail } = person.ledgerSettings;
  return (
    (findById && person.handle.includes(search)) ||
    (findByName && person.nickname.toLowerCase().includes(search)) ||
    (findByEmail && person.email === search)
  );
}

export const friends = forAccounts({
  'GET /chat/friends': ({ world, account }) =>
    friendsOf(world, account).map((one) => chatFriend(world, account, one)),

  'GET /chat/friends/requests': ({ world, account, query }) => {
    const side = query.direction === 'outgoing' ? 'requesterId' : 'addresseeId';
    const requests = world.friendships.filter(
      (one) =>
        one[side] === account.id && (one.status === 'PENDING' || query.includeHistory === 'true'),
    );
    return newestFirst(requests).map((one) => friendRequest(world, account, one));
  },

  'POST /chat/friends/requests': ({ world, account, body }) => {
    const addressee =
      accountByReference(world, text(body, 'addresseeId')) ?? refuse(404, 'USER_NOT_FOUND');
    const { id, status, roomId } = requestFriendship(world, account, addressee, {
      source: choice(body, 'source', friendRequestSources),
      message: optionalText(body, 'message'),
    });
    return { status, friendshipId: id, roomId };
  },

  'POST /chat/friends/requests/:friendshipId/accept': (call, friendshipId) => {
    const { world, account } = call;
    return { roomId: acceptFriendship(world, waitingRequest(call, friendshipId), account).roomId };
  },

  'POST /chat/friends/requests/:friendshipId/reject': (call, friendshipId) => {
    waitingRequest(call, friendshipId).status = 'REJECTED';
  },

  'PATCH /chat/friends/:friendshipId/remark': (call, friendshipId) => {
    const items = [{ friendshipId, remark: call.body.remark }];
    for (const { targetId, remark } of remarksOf(call, items)) {
      setRemark(call.world, call.account, targetId, remark);
    }
  },

  'PATCH /chat/friends/remarks': (call) => {
    for (const { targetId, remark } of remarksOf(call, call.body.items)) {
      setRemark(call.world, call.account, targetId, remark);
    }
  },

  'PATCH /chat/users/:userId/remark': ({ world, account, body }, userId) =>
    setRemark(world, account, findPerson(world, userId).id, optionalText(body, 'remark')),

  'DELETE /chat/friends/:friendshipId': (call, friendshipId) =>
    endFriendship(call.world, findFriendship(call, friendshipId), call.account),

  'POST /chat/friends/batch-delete': (call) => {
    const ids = texts(call.body, 'friendshipIds', BATCH);
    const ended = ids.map((id) => findFriendship(call, id));
    for (const friendship of ended) endFriendship(call.world, friendship, call.account);
  },

  'GET /chat/users/search': ({ world, account, query }) => {
    const search = (query.q ?? '').trim().toLowerCase();
    if (!search) return [];
    return world.accounts
      .filter(
        (person) =>
          person !== account &&
          !person.closed &&
          person.chatSettings.chatSearchable &&
          isFoundBy(person, search),
      )
      .map((person) => userHit(world, account, person));
  },

  'GET /chat/users/:userId': ({ world, account }, userId) =>
    userProfile(world, account, findPerson(world, userId)),
});
