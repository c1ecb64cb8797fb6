/*
 * Pins down how message contents are written and read: replies, mentions, payments, Token cards,
 * previews and the bot's notices. Some tests feed what the content builders write straight into
 * the parsers; others use contents written by hand, to show what must be refused. The tests share
 * only constants and small builders, so they can run in any order.
 */
import { t } from '@/i18n';

import { formatConversationPreview, isSummaryOf } from './conversationPreview';
import { operationContent, textContent, tokenCardContent } from './sending/messageContents';
import {
  parseLedgerInteractionReference,
  parseTrustedWalletNoticeReference,
} from './noticeReferences';
import { isSubscriptionRequest, readMoneyMessage } from './readCustomMessage';
import { parseReplyReference } from './replyReference';

const id = '0b7d41f2-5c3e-4a8b-9d21-6e0f3c8a7b19';
const money = { amount_cents: '5', token_symbol: 'TEA' };
const transfer = 'com.pexor.transfer';
const gift = 'com.pexor.card_gift';

test('an answer quotes 200 characters, and cuts no emoji in half', () => {
  const quote = { eventId: '$1', sender: '@ann' };
  const quoted = (body: string) =>
    parseReplyReference(textContent('Yes', { replyTo: { ...quote, body } }))!.body;
  expect(quoted('a'.repeat(250))).toHaveLength(200);
  // Each of these emoji takes two UTF-16 units, so a cut after 200 units would leave only 100 of
  // them. Counting code points keeps 200, which makes a string of length 400.
  expect(quoted('🙂'.repeat(201))).toBe('🙂'.repeat(200));
});

test('a message that mentions only people who have left still says that it mentions', () => {
  // An empty list still writes the key; only leaving the option out gives plain content.
  expect(textContent('Hi', { mentions: [] })).toMatchObject({ 'm.mentions': { user_ids: [] } });
  expect(textContent('Hi')).toEqual({ msgtype: 'm.text', body: 'Hi' });
});

// An empty `gift_id` on its own isn't ambiguous: it names no claim, so the message is read as an
// operation whose id is "". Beside `operation_id` the mere presence of the key makes it ambiguous,
// and so does the other kind's key, even alone and empty.
test.each([
  [transfer, { operation_id: '1', ...money }, { kind: 'operation', operationId: '1' }],
  [gift, { gift_id: '', ...money }, { kind: 'operation', operationId: '', isGift: true }],
  [gift, { gift_id: '2', ...money }, { kind: 'claim', claimId: '2', isGift: true }],
  [transfer, { transfer_id: '2', ...money }, { kind: 'claim', claimId: '2', isGift: false }],
  [gift, { gift_id: '', operation_id: '1' }, { kind: 'ambiguous' }],
  [transfer, { transfer_id: '', operation_id: '' }, { kind: 'ambiguous' }],
  [transfer, { gift_id: '' }, { kind: 'ambiguous' }],
])('%s with %j is read as %j', (msgtype, content, expected) => {
  expect(readMoneyMessage({ msgtype, content })).toMatchObject(expected);
});

test('a Token card asks for the Token when it says so, in whatever way', () => {
  const token = { address: '0xa', name: 'Tea' };
  expect(isSubscriptionRequest(tokenCardContent(token))).toBe(false);
  expect(tokenCardContent(token, { text: '' })).toMatchObject({ body: '' });
  expect(isSubscriptionRequest(tokenCardContent(token, { text: 'Tea, please' }))).toBe(true);
  expect(isSubscriptionRequest({ body: '申购：Tea' })).toBe(true);
  // The word must be followed by a colon, with at most white space between, so "Subscribed:"
  // doesn't match.
  expect(isSubscriptionRequest({ body: 'Subscribed: Tea' })).toBe(false);
});

// The search tries the start and then each place after ": ", so "Ann: note: [名片] Bob" is read at
// 0, 5 and 11. An opening must reach the last line: in the row with two cards the first ends too
// early, while the gift's white space runs across the line break up to "Tea". A text that ends in
// a line break has an empty last line, which no opening reaches, and stays as it is.
test.each([
  [operationContent({ operation_id: '1', ...money }, false).body, '[Transfer] 0.05 TEA'],
  ['Ann: [赠卡] 12.50 Iced Tea', 'Ann: [Gift] 12.50 Iced Tea'],
  ['Ann: note: [名片] Bob', 'Ann: note: [Card] Bob'],
  ['[商户] Cafe', '[Merchant card] Cafe'],
  ['Ann: [名片] x\ny: [赠卡] 2 \n Tea', 'Ann: [名片] x\ny: [Gift] 2 Tea'],
  ['[名片] Bob\n', '[名片] Bob\n'],
  ['[商户名片] Cafe', '[Merchant card] Cafe'],
  ['Ann: chatx.imageMessage', 'Ann: [Image]'],
  ['[转账] 12.50', '[转账] 12.50'],
  ['[转账]  12.50 TEA', '[转账]  12.50 TEA'],
  ['[卡券] Tea', '[卡券] Tea'],
])('the preview of "%s" reads "%s"', (text, shown) => {
  expect(formatConversationPreview(text, t)).toBe(shown);
});

test('what one kind of message says doesn’t count in another', () => {
  const body = '[转账] 12.50 TEA';
  const types = [transfer, gift, 'com.pexor.merchant_card', 'com.pexor.made_up', 'm.text'];
  expect(types.filter((msgtype) => isSummaryOf(msgtype, body))).toEqual([transfer]);
});

const channel = { systemRoomId: '!notices', botUserId: '@bot' };
const fromBot = (content: object) => ({
  eventType: 'm.room.message',
  roomId: '!notices',
  sender: '@bot',
  content: { msgtype: 'm.text', body: 'News', ...content },
});
const liked = (params: object) =>
  fromBot({
    'com.pexor.system': { template: 'LEDGER_POST_LIKED', params: { nickname: 'Ann', ...params } },
  });

// A favourite's id comes back as `postId`, told apart by `targetKind`. Naming both ids, or a
// nickname of 201 characters where 200 are allowed, gives null.
test.each([
  [liked({ postId: id }), { postId: id, nickname: 'Ann', translationKey: 'chatx.postLiked' }],
  [liked({ favoriteId: id }), { postId: id, targetKind: 'FAVORITE' }],
  [liked({ postId: id, favoriteId: id }), null],
  [liked({ postId: id, nickname: 'A'.repeat(201) }), null],
  [{ ...liked({ postId: id }), sender: '@eve' }, null],
  [{ ...liked({ postId: id }), roomId: '!eve' }, null],
])('%# a notice about a post counts only as the bot writes it', (event, expected) => {
  const found = parseLedgerInteractionReference(event, channel);
  if (expected) expect(found).toMatchObject(expected);
  else expect(found).toBeNull();
  const nobody = { systemRoomId: '', botUserId: '' };
  expect(parseLedgerInteractionReference({ ...event, roomId: '', sender: '' }, nobody)).toBeNull();
});

test.each([
  [{ version: 1, noticeId: id, kind: 'ACTIVITY' }, { noticeId: id }],
  [{ version: '1', noticeId: id, kind: 'ACTIVITY' }, null],
  [{ version: 1, noticeId: id, kind: 'GIFT' }, null],
  [{ version: 1, noticeId: '1', kind: 'ACTIVITY' }, null],
])('the wallet notice %j gives %j', (notice, expected) => {
  const event = fromBot({ 'com.pexor.wallet_notice': notice });
  expect(parseTrustedWalletNoticeReference(event, channel)).toEqual(expected);
});
