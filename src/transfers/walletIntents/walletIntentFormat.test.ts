/*
 * Pins down what a stored payment looks like, from the single draft to the text of a whole store
 * and the key it lies under. The first tests feed the normalizer with bad drafts and with one good
 * draft written differently. The later ones take a fixed store text, read and write it unchanged,
 * then damage it in one place at a time and expect the whole store to be refused. The last derives
 * keys from server addresses.
 */
import { testCafe, testDraft, testOrderDraft, testSessionOf, testUuid } from '../payments.testing';
import { normalizeWalletTransferDraft } from './normalizeWalletTransferDraft';
import { walletIntentFormat } from './walletIntentFormat';
import { captured, walletTransferScope } from './walletTransferScope';

const locks = { tokenAddress: testCafe.tokenAddress, amountCents: '1250' };
/**
 * The same 12.50 in base units: 12.5 times ten to the 18th is 125 followed by 17 zeros.
 */
const baseUnits = { chainId: '1142', amountBaseUnits: `125${'0'.repeat(17)}`, decimals: 18 };

// Each row changes one valid transfer. The long amount is two to the power of 256, the first that
// no longer fits 256 bits; the target in capitals is the payer's own address; and 17 decimals make
// the locked base units ten times too many for 1250 cents.
test.each([
  [{ amountCents: '0' }, 'INVALID_AMOUNT'],
  [{ amountCents: '007' }, 'INVALID_AMOUNT'],
  [{ amountCents: 1250 }, 'INVALID_AMOUNT'],
  [{ amountCents: String(BigInt(`0x1${'0'.repeat(64)}`)) }, 'INVALID_AMOUNT'],
  [{ targetAddress: testDraft.sourceAddress.toUpperCase().replace('X', 'x') }, 'INVALID_REQUEST'],
  [{ targetAddress: '0x12' }, 'INVALID_ADDRESS'],
  [{ recipientOrigin: 'DEFAULT_ISSUER' }, 'INVALID_REQUEST'],
  [{ merchantId: testUuid(1) }, 'INVALID_REQUEST'],
  [{ kind: 'ORDER_PAYMENT' }, 'INVALID_IDENTIFIER'],
  [{ note: 'hello' }, 'INVALID_REQUEST'],
  [{ unitCents: '300' }, 'INVALID_AMOUNT'],
  [{ locks: { ...locks, amountCents: '1251' } }, 'LOCK_MISMATCH'],
  [{ locks: { ...locks, decimals: 18 } }, 'INVALID_AMOUNT'],
  [{ locks: { ...locks, ...baseUnits, decimals: 17 } }, 'LOCK_MISMATCH'],
  [{ locks: { ...locks, ...baseUnits, chainId: undefined } }, 'LOCK_MISMATCH'],
])('a payment with %j is refused', (change, code) =>
  expect(() => normalizeWalletTransferDraft({ ...testDraft, ...change } as never)).toThrow(code),
);

// The input has its kind last, its locks in another order, a token address in capitals and "7.5".
// The texts are compared, not the objects, because `toEqual` would overlook a changed order of
// fields.
test('however a payment is written, it reads the same', () => {
  const { kind, ...rest } = testOrderDraft;
  // Only the digits are to be in capitals; the prefix stays "0x".
  const shouted = rest.tokenAddress.toUpperCase().replace('X', 'x');
  const draft = normalizeWalletTransferDraft({
    ...rest,
    locks: { ...baseUnits, ...locks },
    unitCents: '250',
    fiatAmount: '7.5',
    tokenAddress: shouted,
    kind,
  });
  expect(JSON.stringify(draft)).toBe(
    JSON.stringify({ ...testOrderDraft, fiatAmount: '7.50', unitCents: '250', locks: draft.locks }),
  );
  // The locks are part of the fingerprint as well, so their own order counts: token and amount
  // first, then chain, base units and decimals.
  expect(JSON.stringify(draft.locks)).toBe(JSON.stringify({ ...locks, ...baseUnits }));
});

// As phones have them stored. Whoever can't read one of these keeps its owner from paying.
const KEY =
  'wallet-transfer-intents:v1:https%3A%2F%2Fapi.example.test%2Fapi%2Fv1:' +
  '00000000-0000-4000-8000-00000000000a:0x000000000000000000000000000000000000000a';
/**
 * Two records: a settled transfer, and an order still to be paid whose wallet differs from the one
 * in its draft, which DEFAULT_ISSUER allows. The doubled backslashes leave one in the text, as a
 * fingerprint is JSON inside JSON. The order's id has capitals that must survive, since reading
 * validates a record but gives it back as it was.
 */
const STORED = `{"version":1,"baseUrl":"https://api.example.test/api/v1","userId":"00000000-0000-4000-8000-00000000000a","walletAddress":"0x000000000000000000000000000000000000000a","intents":[{"idempotencyKey":"5c1f9a52-6c0e-4d0c-9d2f-3a1d9f0b7c11","fingerprint":"{\\"kind\\":\\"TRANSFER\\",\\"recipientOrigin\\":\\"EXPLICIT\\",\\"tokenAddress\\":\\"0x0000000000000000000000000000000000c0ffee\\",\\"sourceAddress\\":\\"0x000000000000000000000000000000000000000a\\",\\"targetAddress\\":\\"0x000000000000000000000000000000000000000b\\",\\"amountCents\\":\\"1250\\"}","draft":{"kind":"TRANSFER","recipientOrigin":"EXPLICIT","tokenAddress":"0x0000000000000000000000000000000000c0ffee","sourceAddress":"0x000000000000000000000000000000000000000a","targetAddress":"0x000000000000000000000000000000000000000b","amountCents":"1250"},"stage":"TERMINAL","createdAt":"2026-01-02T03:04:05.678Z","tokenName":"Espresso Card","operationId":"7d0d2e7e-1f61-4b39-8a55-0a4d4f5b6c22","terminalStatus":"SUCCEEDED"},{"idempotencyKey":"9b2f7c44-2a5e-4e0a-8c3d-5b6a7c8d9e33","fingerprint":"{\\"kind\\":\\"ORDER_PAYMENT\\",\\"recipientOrigin\\":\\"DEFAULT_ISSUER\\",\\"tokenAddress\\":\\"0x0000000000000000000000000000000000c0ffee\\",\\"sourceAddress\\":\\"0x000000000000000000000000000000000000000a\\",\\"targetAddress\\":\\"0x000000000000000000000000000000000000cafe\\",\\"amountCents\\":\\"500\\",\\"merchantId\\":\\"00000000-0000-4000-8000-00000000cafe\\",\\"fiatAmount\\":\\"5.00\\",\\"unitCents\\":\\"250\\"}","draft":{"kind":"ORDER_PAYMENT","recipientOrigin":"DEFAULT_ISSUER","tokenAddress":"0x0000000000000000000000000000000000c0ffee","sourceAddress":"0x000000000000000000000000000000000000000a","targetAddress":"0x000000000000000000000000000000000000cafe","amountCents":"500","merchantId":"00000000-0000-4000-8000-00000000cafe","fiatAmount":"5.00","unitCents":"250"},"stage":"ORDER_READY","createdAt":"2026-01-02T03:05:06.789Z","order":{"id":"0A1B2C3D-4e5f-4a6b-8c7d-9e0f1a2b3c44","targetAddress":"0x00000000000000000000000000000000000cafe2","channel":"ORDER"}}]}`;

const { key, read, write } = walletIntentFormat(walletTransferScope(testSessionOf('alice')));

// If this fails, change the code and not the text: a normalizer that orders or spells fields
// differently no longer matches the stored fingerprints, and one such record makes the whole store
// unreadable.
test('what phones have stored stays readable, and is written as it was', () => {
  expect(key).toBe(KEY);
  expect(write(read(STORED))).toBe(STORED);
});

test.each([
  ['no JSON', '{', ''],
  [
    'another wallet',
    '"walletAddress":"0x000000000000000000000000000000000000000a"',
    '"walletAddress":"0x0b"',
  ],
  ['an unknown field', '"stage":"TERMINAL"', '"stage":"TERMINAL","note":""'],
  ['an acceptance without operation', '"operationId":"7d0d2e7e-1f61-4b39-8a55-0a4d4f5b6c22",', ''],
  ['an unsettled end', ',"terminalStatus":"SUCCEEDED"', ''],
  ['an amount that differs from its fingerprint', '"amountCents":"1250"}', '"amountCents":"1251"}'],
  ['the order on another channel', '"channel":"ORDER"', '"channel":"QR"'],
  ['one key twice', '9b2f7c44-2a5e-4e0a-8c3d-5b6a7c8d9e33', '5c1f9a52-6c0e-4d0c-9d2f-3a1d9f0b7c11'],
])('nothing is read from a store with %s', (_, part, other) => {
  // `replace` with a string changes only the first match. For the amount that is the draft, as the
  // quotes in the fingerprint are escaped, so the two no longer agree.
  const broken = STORED.replace(part, other);
  // Fails when a part no longer occurs in the text, which would otherwise leave the store whole
  // and the case without meaning.
  expect(broken).not.toBe(STORED);
  expect(() => read(broken)).toThrow('INTENT_STORAGE_INVALID');
});

// A closing slash and the default port 80 don't count, so both spellings lead to the same
// payments. Other protocols, a query or a missing protocol are refused, not repaired.
test.each([
  ['https://api.example.test/', 'https%3A%2F%2Fapi.example.test:'],
  ['http://localhost:80/a/', 'http%3A%2F%2Flocalhost%2Fa:'],
  ['ftp://api.example.test', 'INVALID_SCOPE'],
  ['https://api.example.test/?a=1', 'INVALID_SCOPE'],
  ['api.example.test', 'INVALID_SCOPE'],
])('the payments of %s are kept under %s', (baseUrl, expected) => {
  const scope = walletTransferScope(
    testSessionOf('alice', { environment: { baseUrl, revision: 0 } }),
  );
  // The colon at the end of the expected text is the separator before the user, so it also proves
  // that nothing follows the address, such as a slash.
  if (expected === 'INVALID_SCOPE') expect(() => captured(scope)).toThrow(expected);
  else expect(walletIntentFormat(captured(scope)).key).toContain(`:v1:${expected}`);
});
