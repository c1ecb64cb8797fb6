/*
 * Gives an account its chat session and settings, takes its reports and opens rooms with
 * merchants. Opening a room stores a record that links account and merchant; both room lookups
 * read these records through roomsWithMerchants and so see only the caller's own rooms.
 */
import { refuse } from '../http/refuse';
import { merchantFace } from '../views/merchants';
import { newId } from '../world/ids';
import { publicOrigin } from '../world/publicOrigin';
import { matrixUserOf, merchantRoomOf } from '../world/rooms';
import { type Call, forAccounts } from './call';
import { choice, text } from './fields';
import { findMerchant } from './merchants';

export const REPORT_REASONS = [
  'SPAM',
  'FRAUD',
  'HARASSMENT',
  'EXPLICIT',
  'IMPERSONATION',
  'OTHER',
] as const;

/**
 * Relies on each stored room naming a merchant that exists.
 */
const roomsWithMerchants = ({ world, account }: Call) =>
  world.merchantRooms
    .filter(({ accountId }) => accountId === account.id)
    .map(({ id, merchantId }) => ({
      roomId: id,
      merchant: merchantFace(world.merchants.get(merchantId)!),
    }));

export const chat = forAccounts({
  'POST /chat/session': ({ world, account }) => ({
    homeserverUrl: publicOrigin,
    matrixUserId: matrixUserOf(account),
    ...world.rooms.sessionOf(account),
  }),

  'GET /chat/settings': ({ account }) => account.chatSettings,
  'PUT /chat/settings': ({ account, body }) => {
    const names = Object.keys(body);
    // A body with both settings is refused here before either is applied, so a request never takes
    // effect by halves.
    if (names.length !== 1) refuse(400, 'Change one setting at a time');
    if ('friendPermission' in body) {
      const permissions = ['REQUIRE_APPROVAL', 'OPEN', 'CLOSED'] as const;
      account.chatSettings.friendPermission = choice(body, 'friendPermission', permissions);
    } else if (typeof body.chatSearchable === 'boolean') {
      // Only a real boolean gets here; the text "true" falls through to the refusal.
      account.chatSettings.chatSearchable = body.chatSearchable;
    } else refuse(400, 'Unknown setting');
  },

  'POST /chat/reports': ({ world, account, body }) => {
    // The results of choice and text are dropped: the calls are made for their checks, and the
    // report keeps the whole body.
    choice(body, 'reason', REPORT_REASONS);
    for (const name of ['reportedUserId', 'roomId', 'eventId']) text(body, name);
    const createdAt = world.clock.isoNow();
    world.reports.put({ id: newId(), accountId: account.id, createdAt, content: body });
  },

  'GET /chat/merchant-rooms': (call) => roomsWithMerchants(call),
  'GET /chat/rooms/:roomId/merchant': (call, roomId) =>
    roomsWithMerchants(call).find((one) => one.roomId === roomId)?.merchant ?? null,

  'POST /chat/merchants/:merchantId/room': ({ world, account }, merchantId) => {
    const merchant = findMerchant(world, merchantId);
    if (!merchant.messageEntryVisible) refuse(403, 'This merchant takes no messages');
    // The id is worked out from the account and merchant ids, and the same value goes into the
    // record and back to the caller.
    const id = merchantRoomOf(account.id, merchantId);
    world.merchantRooms.put({ id, accountId: account.id, merchantId });
    world.rooms.ensureMerchantRoom(account, merchant);
    return { roomId: id };
  },
});
