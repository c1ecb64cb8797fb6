/*
 * Checks which way a failed message is sent again: through the payment engine, as an ordinary
 * event, or not at all. setUp builds the real resendMessage around two mocks and a list of stored
 * transfers, and its `resend` tells from the calls of the mocks which way was taken. The first
 * table varies the message, the second what is stored on the device.
 */
import type { ChatMessage } from '@/services/matrix';
import type { FinancialSession } from '@/session/types';

import type { RoomVisit } from './createRoomTimeline';
import { createResending, type DirectTransferIntents } from './resendMessage';

/**
 * Agrees with `money` in everything the lookup compares: operation, room, recipient, kind and
 * amount, with a stage past 'PREPARED'. Each refused case below breaks this agreement somewhere.
 */
const stored = {
  idempotencyKey: 'key',
  operationId: 'op',
  request: { roomId: '!room', recipientId: 'bob', kind: 'TRANSFER' as const },
  amountCents: '500',
  stage: 'ACCEPTED',
};
type Stored = Omit<typeof stored, 'request'> & { request: object };

function setUp({ transfers = [stored] as Stored[], isHere = true } = {}) {
  // New mocks for each setUp, so the calls of one case never count in another.
  const resendFailedEvent = jest.fn(async () => {});
  const retryMessage = jest.fn(async () => {});
  const resendMessage = createResending({
    getFinancialSession: async () => ({ token: 'token' }) as FinancialSession,
    resendFailedEvent,
    directTransferIntents: { list: async () => transfers, retryMessage } as DirectTransferIntents,
  });
  const visit = { client: {}, room: { roomId: '!room' } } as RoomVisit;
  const resend = async (msgtype: string, content: object) => {
    const message = { eventId: '~1', custom: { msgtype, content } } as ChatMessage;
    // One flag answers both questions. When it is false, the money path stops once it has the
    // session, before it lists any transfers.
    const isCurrent = () => isHere;
    await resendMessage(message, {
      ...{ visit, peerUserId: 'bob' },
      ...{ isCurrent, isWanted: async () => isHere },
    });
    if (retryMessage.mock.calls.length > 0) return 'by its engine';
    return resendFailedEvent.mock.calls.length > 0 ? 'as it was' : 'not at all';
  };
  return { resend };
}

const transfer = 'com.pexor.transfer';
const money = { operation_id: 'op', amount_cents: '500' };

// An `operation_id` in the content marks money that has moved; with a `transfer_id` alone the
// message is sent as it was. The amount '900' finds no partner in the stored '500', and a
// card_gift looks for the kind 'GIFT' where a 'TRANSFER' is stored.
test.each([
  ['a card', 'com.pexor.token_card', {}, 'as it was'],
  ['money that waits to be claimed', transfer, { transfer_id: '1' }, 'as it was'],
  ['money that has moved', transfer, money, 'by its engine'],
  ['an amount that nobody paid', transfer, { ...money, amount_cents: '900' }, 'not at all'],
  ['a gift that was a transfer', 'com.pexor.card_gift', money, 'not at all'],
  ['an operation without a name', transfer, { ...money, operation_id: '' }, 'not at all'],
  ['an ambiguous message', transfer, { ...money, gift_id: '' }, 'not at all'],
])('%s is sent again %4$s', async (_, msgtype, content, expected) => {
  expect(await setUp().resend(msgtype, content)).toBe(expected);
});

// The message stays the same here. Exactly one stored transfer has to match, so two equal ones are
// refused just like none.
test.each<[string, Stored[]]>([
  ['is unknown here', []],
  ['is stored twice', [stored, stored]],
  ['was never accepted', [{ ...stored, stage: 'PREPARED' }]],
  ['went to another room', [{ ...stored, request: { ...stored.request, roomId: '!other' } }]],
  ['went to somebody else', [{ ...stored, request: { ...stored.request, recipientId: 'eve' } }]],
])('nothing is sent of a payment that %s', async (_, transfers) => {
  expect(await setUp({ transfers }).resend(transfer, money)).toBe('not at all');
});

// Message and stored transfer do match here, so it is the absence alone that stops the sending.
test('nothing is sent for an account that has left', async () => {
  expect(await setUp({ isHere: false }).resend(transfer, money)).toBe('not at all');
});
