/*
 * Checks how a payment to a friend is brought into one form, and how stored payments are read
 * back. The two belong together: reading normalizes each stored request again and accepts it only
 * if the same fingerprint, cents and request text come out. A change to normalization can
 * therefore make payments that are already on phones unreadable, which the fixed text below would
 * show.
 */
import { testChatTransfer, testSessionOf } from '../payments.testing';
import { directIntentFormat } from './directIntentFormat';
import { normalizeDirectTransferDraft } from './normalizeDirectTransferDraft';

const gift = { ...testChatTransfer, kind: 'GIFT' as const };

// Each row spoils a payment that is otherwise valid. toThrow looks for the code in the error's
// message.
test.each([
  [{ amount: '0.001' }, 'INVALID_AMOUNT'],
  [{ amount: '0.00' }, 'INVALID_AMOUNT'],
  [{ amount: '' }, 'INVALID_AMOUNT'],
  [{ recipientId: 'bob' }, 'INVALID_REQUEST'],
  [{ roomId: ' ' }, 'INVALID_REQUEST'],
  [{ kind: 'transfer' }, 'INVALID_REQUEST'],
  [{ note: '🎂'.repeat(51) }, 'INVALID_DECORATION'],
  [{ cardTheme: 'thanks' }, 'INVALID_DECORATION'],
  [{ ...gift, cardTheme: 'Birthday' }, 'INVALID_DECORATION'],
  [{ ...gift, note: 'Hi' }, 'INVALID_DECORATION'],
  [{ ...gift, recipientDisplayName: 'B'.repeat(31) }, 'INVALID_DECORATION'],
])('a payment with %j is refused', (change, code) =>
  expect(() => normalizeDirectTransferDraft({ ...testChatTransfer, ...change } as never)).toThrow(
    code,
  ),
);

// Leading zeros go and two decimals are filled in: 007.5 becomes 7.50, which is 750 cents.
test.each([
  ['0.1', '0.10', '10'],
  ['007.5', '7.50', '750'],
  [' 3 ', '3.00', '300'],
])('%j is sent as %s and compared as %s', (typed, amount, amountCents) =>
  expect(normalizeDirectTransferDraft({ ...testChatTransfer, amount: typed })).toMatchObject({
    draft: { amount },
    amountCents,
  }),
);

test('however a payment is written, it reads the same', () => {
  const { fingerprint, draft } = normalizeDirectTransferDraft({
    note: ' 🎂'.repeat(25),
    cardTheme: ' ',
    ...testChatTransfer,
    recipientId: ` ${testChatTransfer.recipientId.toUpperCase()} `,
  });
  // Trimmed, the note has 49 code points but 74 UTF-16 units.
  const note = ' 🎂'.repeat(25).trim();
  // Compared as text, so the order of fields counts as well: the note was given first and has to
  // come out last.
  expect(fingerprint).toBe(JSON.stringify({ ...testChatTransfer, amount: '12.50', note }));
  expect(JSON.stringify(draft)).toBe(fingerprint);
});

// As phones have them stored. Whoever can't read one of these keeps its owner from paying.
const KEY =
  'direct-transfer-intents:v1:' +
  '00000000-0000-4000-8000-00000000000a:0x000000000000000000000000000000000000000a';
/**
 * The second payment has no server and no attempts, and carries a note that the record type
 * doesn't know. All of that has to survive reading and writing.
 */
const STORED = `{"version":1,"intents":[{"idempotencyKey":"5c1f9a52-6c0e-4d0c-9d2f-3a1d9f0b7c11","fingerprint":"{\\"recipientId\\":\\"00000000-0000-4000-8000-00000000000b\\",\\"roomId\\":\\"!Room:example.test\\",\\"tokenAddress\\":\\"0x0000000000000000000000000000000000c0ffee\\",\\"amount\\":\\"12.50\\",\\"kind\\":\\"GIFT\\",\\"blessingMessage\\":\\"Enjoy \\\\\\"it\\\\\\" 🎂\\",\\"recipientDisplayName\\":\\"Bob\\",\\"cardTheme\\":\\"birthday\\"}","backend":"https://api.example.test/api/v1","request":{"recipientId":"00000000-0000-4000-8000-00000000000b","roomId":"!Room:example.test","tokenAddress":"0x0000000000000000000000000000000000c0ffee","amount":"12.50","kind":"GIFT","blessingMessage":"Enjoy \\"it\\" 🎂","recipientDisplayName":"Bob","cardTheme":"birthday","idempotencyKey":"5c1f9a52-6c0e-4d0c-9d2f-3a1d9f0b7c11"},"amountCents":"1250","stage":"TERMINAL","messageState":"PENDING","operationId":"op-1","terminalStatus":"SUCCEEDED"},{"idempotencyKey":"9b2f7c44-2a5e-4e0a-8c3d-5b6a7c8d9e33","fingerprint":"{\\"recipientId\\":\\"00000000-0000-4000-8000-00000000000b\\",\\"roomId\\":\\"!Room:example.test\\",\\"tokenAddress\\":\\"0x0000000000000000000000000000000000c0ffee\\",\\"amount\\":\\"3.00\\",\\"kind\\":\\"TRANSFER\\"}","request":{"recipientId":"00000000-0000-4000-8000-00000000000b","roomId":"!Room:example.test","tokenAddress":"0x0000000000000000000000000000000000c0ffee","amount":"3.00","kind":"TRANSFER","idempotencyKey":"9b2f7c44-2a5e-4e0a-8c3d-5b6a7c8d9e33"},"amountCents":"300","stage":"PREPARED","messageState":"NONE","note":"from an old version"}]}`;

const { key, read, write } = directIntentFormat(testSessionOf('alice'));

test('what phones have stored stays readable, and is written as it was', () => {
  expect(key).toBe(KEY);
  expect(write(read(STORED))).toBe(STORED);
});

// Each row replaces one piece of the text, at its first occurrence. An unknown field is let
// through in a record but not in a request, and a settled payment may have messageState NONE where
// an accepted one may not.
test.each([
  ['no JSON', '{', ''],
  ['another version', '"version":1', '"version":"1"'],
  ['a server of another kind', '"backend":"https:', '"backend":"HTTPS:'],
  ['an amount that differs from its request', '"amountCents":"1250"', '"amountCents":"1251"'],
  ['an acceptance without operation', '"operationId":"op-1",', ''],
  ['an acceptance before the request', '"stage":"TERMINAL"', '"stage":"PREPARED"'],
  [
    'an acceptance without a message',
    '"stage":"PREPARED"',
    '"operationId":"op-2","stage":"ACCEPTED"',
  ],
  [
    'an unknown field in a request',
    '"amount":"3.00","kind":"TRANSFER","id',
    '"amount":"3.00","kind":"TRANSFER","to":"","id',
  ],
  ['a list alone', STORED, '[]'],
])('nothing is read from a store with %s', (_, part, other) => {
  const broken = STORED.replace(part, other);
  // A pattern that no longer occurs would leave the text valid; this tells that apart from a
  // reader that lets too much through.
  expect(broken).not.toBe(STORED);
  expect(() => read(broken)).toThrow('INTENT_STORAGE_INVALID');
});
