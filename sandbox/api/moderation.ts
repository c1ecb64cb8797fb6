/*
 * Keeps the caller's list of blocked people and takes in reports. Blocks are stored under an id
 * made of both account ids, which POST and DELETE must build alike. The list fills in how to show
 * the blocked party and which chat room the two share, if there is one.
 */
import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { newId } from '../world/ids';
import { accountByReference } from '../world/people';
import type { Account } from '../world/records';
import { directRoomOf, matrixMerchantOf, matrixUserOf } from '../world/rooms';
import { forAccounts } from './call';
import { choice, text } from './fields';

/**
 * The id may belong to a person or to a merchant. If neither is found, the entry is still listed,
 * with empty names and picture, so that the block can be seen and lifted.
 */
function blockedPerson(world: World, account: Account, blockedId: string) {
  const person = world.accounts.get(blockedId);
  const merchant = world.merchants.get(blockedId);
  // Either side may have sent the request, so both ids are looked for in both places. A friendship
  // without a room doesn't count, because it is wanted here just for the room.
  const friendship = world.friendships.find(
    ({ requesterId, addresseeId, roomId }) =>
      roomId !== undefined &&
      [requesterId, addresseeId].includes(account.id) &&
      [requesterId, addresseeId].includes(blockedId),
  );
  return {
    matrixUserId: merchant ? matrixMerchantOf(merchant) : matrixUserOf({ id: blockedId }),
    ...(friendship && { roomId: directRoomOf(account.id, blockedId) }),
    user: {
      nickname: person?.nickname ?? merchant?.name ?? '',
      username: person?.handle ?? '',
      avatarUrl: person?.avatarUrl ?? merchant?.logoUrl ?? '',
    },
  };
}

export const moderation = forAccounts({
  'GET /consumer/moderation/blocks': ({ world, account }) =>
    world.blocks
      .filter(({ accountId }) => accountId === account.id)
      .map(({ blockedId, blockedType, createdAt }) => ({
        blockedId,
        blockedType,
        createdAt,
        ...blockedPerson(world, account, blockedId),
      })),

  'POST /consumer/moderation/blocks': ({ world, account, body }) => {
    const blockedType = choice(body, 'blockedType', ['user']);
    const person =
      accountByReference(world, text(body, 'blockedId')) ?? refuse(404, 'USER_NOT_FOUND');
    // Works by comparing objects, so accountByReference must return the record that the call holds
    // as its account.
    if (person === account) refuse(400, 'You cannot block yourself');
    const id = `${account.id}:${person.id}`;
    // Blocking again changes nothing and keeps the date of the first block.
    if (world.blocks.get(id)) return;
    const createdAt = world.clock.isoNow();
    world.blocks.put({ id, accountId: account.id, blockedId: person.id, blockedType, createdAt });
  },

  'DELETE /consumer/moderation/blocks/:blockedId': ({ world, account }, blockedId) => {
    const person = accountByReference(world, blockedId);
    // When the reference leads to no account, the id is used as it came, so a listed block on a
    // merchant or a vanished account can still be removed.
    world.blocks.remove(`${account.id}:${person?.id ?? blockedId}`);
  },

  'POST /consumer/moderation/reports': ({ world, account, body }) => {
    // Called for its check alone: other target types are refused and the value isn't needed
    // further.
    choice(body, 'targetType', ['user']);
    if (!accountByReference(world, text(body, 'targetId'))) refuse(404, 'USER_NOT_FOUND');
    const createdAt = world.clock.isoNow();
    // The body is kept whole as the content, and a fresh id means that repeated reports stand side
    // by side.
    world.reports.put({ id: newId(), accountId: account.id, createdAt, content: body });
  },
});
