import { type Fields, optionalText, text } from '../api/fields';
import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { digest, newId } from '../world/ids';
import { accountByReference } from '../world/people';
import type { Account } from '../world/records';
import { matrixUserOf, NOTICE_BOT, noticeRoomOf, SERVER_NAME } from '../world/rooms';

/** Lets the notice bot say anything, with whatever further fields the message has. */
export function sayAsBot(world: World, account: Account, content: Fields) {
  const message = { msgtype: 'm.text', ...content, body: text(content, 'body') };
  return { eventId: world.rooms.postRoomMessage(noticeRoomOf(account.id), NOTICE_BOT, message) };
}

/** Takes a message back, as a moderator would. */
export function takeMessageBack(world: World, wish: Fields) {
  const message = { roomId: text(wish, 'roomId'), eventId: text(wish, 'eventId') };
  world.rooms.homeserver.takeBack({ ...message, by: NOTICE_BOT });
}

/** Asks somebody into a new room, as the account `from` or as a user that the app server doesn't know. */
export function inviteToChat(world: World, invited: Account, wish: Fields) {
  const { homeserver } = world.rooms;
  const from = optionalText(wish, 'from');
  const sender =
    from && (accountByReference(world, from) ?? refuse(404, `No such account: ${from}`));
  const inviter = sender ? matrixUserOf(sender) : `@stranger:${SERVER_NAME}`;
  const roomId = `!${digest(newId()).slice(0, 18)}:${SERVER_NAME}`;
  const name = optionalText(wish, 'name');
  homeserver.createRoom({ id: roomId, creator: inviter, isDirect: !name, ...(name && { name }) });
  homeserver.invite(roomId, matrixUserOf(invited), inviter);
  return { roomId, inviter };
}
