/*
 * Runs QR texts through the package's public entry: a code that the app writes is read back, and
 * hand-made addresses, JSON codes and transfer links are decoded and compared by kind. Most tables
 * start from a valid code and change one thing, so a refusal points at the rule in question. The
 * amount parser is also tested alone, at the edges of uint256.
 */
import { decodeQrContent, parseUint256, stringifyTavrinQr } from '..';

const wallet = `0x${'aB'.repeat(20)}`;
const token = `0x${'12'.repeat(20)}`;
const campaignId = '0f8fad5b-d9cb-469f-a165-70867728950e';
const marks = { protocol: 'tavrin', protocolVersion: 1 };

/**
 * Text is decoded as it stands and any other value as its JSON. An app code is reported by its
 * type, which shows which check accepted it.
 */
const kindOf = (scanned: unknown) => {
  const result = decodeQrContent(typeof scanned === 'string' ? scanned : JSON.stringify(scanned));
  return result.kind === 'tavrin' ? result.type : result.kind;
};

test('a code that the app writes is read back whole', () => {
  const text = stringifyTavrinQr({ type: 'add_friend', id: 'u1', nickname: 'Ann' });
  expect(text).toBe(
    '{"type":"add_friend","id":"u1","nickname":"Ann","protocol":"tavrin","protocolVersion":1}',
  );
  // The space and line break around the text are trimmed before it is parsed. The marks remain in
  // the decoded payload.
  expect(decodeQrContent(` ${text}\n`)).toEqual({
    kind: 'tavrin',
    type: 'add_friend',
    payload: { type: 'add_friend', id: 'u1', nickname: 'Ann', ...marks },
    legacy: false,
  });
});

// The claim without marks also has four keys, so it is the missing protocol, not the key count,
// that refuses it. The rider makes a marked claim five keys long.
test.each([
  ['an address', wallet, 'evm_address'],
  ['an address with a capital X', wallet.replace('0x', '0X'), 'invalid'],
  ['an address that lost a digit', wallet.slice(0, -1), 'invalid'],
  ['JSON that is no object', '[{"type":"add_friend","id":"u1"}]', 'invalid'],
  ['plain null', 'null', 'invalid'],
  ['an unmarked code', { type: 'add_friend', id: 'u1' }, 'add_friend'],
  ['half a mark', { type: 'add_friend', id: 'u1', protocolVersion: 1 }, 'invalid'],
  [
    'a version in text',
    { type: 'add_friend', id: 'u1', ...marks, protocolVersion: '1' },
    'invalid',
  ],
  ['a name that is null', { type: 'add_friend', id: 'u1', nickname: null }, 'invalid'],
  ['a type from the object prototype', { type: 'toString', id: 'u1' }, 'invalid'],
  ['a claim', { ...marks, type: 'tavrin_public_claim', campaignId }, 'tavrin_public_claim'],
  ['a claim without marks', { type: 'tavrin_public_claim', campaignId, a: 1, b: 2 }, 'invalid'],
  ['a claim with a rider', { ...marks, type: 'tavrin_public_claim', campaignId, x: 0 }, 'invalid'],
])('%s', (_title, scanned, kind) => expect(kindOf(scanned)).toBe(kind));

test.each([
  [{}, true],
  [{ amount: '' }, true],
  [{ amount: '12.5' }, true],
  [{ amount: '0.01', walletType: 'STAFF', timestamp: 1 }, true],
  [{ amount: '0.00' }, false],
  [{ amount: '12.345' }, false],
  [{ amount: 12.5 }, false],
  [{ amount: null }, false],
  [{ walletType: 'staff' }, false],
  [{ tokenAddress: 'x' }, false],
  [{ merchantId: ' ' }, false],
])('a merchant receive code with %j is accepted: %s', (fields, accepted) => {
  // The row's fields are spread last and replace the valid defaults, so a row without fields tests
  // the plain code.
  const payload = { type: 'merchant_receive', merchantId: 'm1', walletAddress: wallet, ...fields };
  expect(kindOf(payload)).toBe(accepted ? 'merchant_receive' : 'invalid');
});

test.each([
  [{}, true],
  [{ version: 2 }, false],
  [{ sessionId: 'x'.repeat(129) }, false],
  [{ sessionId: '../x' }, false],
  [{ scanSecret: '  ' }, false],
])('a payment session code with %j is accepted: %s', (fields, accepted) => {
  const payload = { type: 'tavrin_payment_session', version: 1, sessionId: 's', scanSecret: 'k' };
  expect(kindOf({ ...payload, ...fields })).toBe(accepted ? payload.type : 'invalid');
});

test('only 8192 characters are looked at', () => {
  // Builds a code of exactly the wanted length: it measures the code with an empty id, then fills
  // the id with one plain character for each one still lacking.
  const code = (length: number) => {
    const empty = JSON.stringify({ type: 'TAVRIN_USER', id: '' });
    return JSON.stringify({ type: 'TAVRIN_USER', id: 'x'.repeat(length - empty.length) });
  };
  // The four spaces do not count, because the limit applies to the trimmed text.
  expect(kindOf(`  ${code(8192)}  `)).toBe('TAVRIN_USER');
  expect(kindOf(code(8193))).toBe('invalid');
});

test('a transfer link is read exactly', () => {
  // Several liberties at once: a capital in the scheme, the pay- prefix, a leading zero in the
  // chain, an empty pair between the ampersands, the amount before the address, and 1.50e1 for 15.
  const link = `Ethereum:pay-${token}@01142/transfer?uint256=1.50e1&&address=${wallet}`;
  expect(decodeQrContent(link)).toEqual({
    kind: 'erc681',
    chainId: '1142',
    tokenAddress: token,
    recipient: wallet,
    amountBaseUnits: '15',
  });
});

// '%2B5' decodes to '+5', which is an amount, while a bare '+5' decodes to ' 5', which is not. The
// address given twice makes two pairs but leaves no amount.
test.each([
  ['no chain', '', `address=${wallet}&uint256=%2B5`, 'erc681'],
  ['another chain', '@1', `address=${wallet}&uint256=5`, 'invalid'],
  ['a plus that reads as a space', '', `address=${wallet}&uint256=+5`, 'invalid'],
  ['an address twice', '', `address=${wallet}&address=${wallet}`, 'invalid'],
  ['a third parameter', '', `address=${wallet}&uint256=5&value=1`, 'invalid'],
  ['a broken escape', '', `address=${wallet}&uint256=%`, 'invalid'],
  ['an encoded line break after it', '', `address=${wallet}&uint256=5%0A`, 'invalid'],
])('a transfer link with %s', (_title, chain, query, kind) => {
  expect(kindOf(`ethereum:${token}${chain}/transfer?${query}`)).toBe(kind);
});

test('a link to another function never counts as anything else', () => {
  // The function name is compared with its capitals, unlike the scheme.
  expect(kindOf(`ethereum:${token}/Transfer?address=${wallet}&uint256=5`)).toBe('invalid');
  expect(kindOf(`ethereum:${token}`)).toBe('invalid');
});

/**
 * This number has 78 digits, which sets the edges below: 1e77 also has 78 and fits, 1e78 has 79
 * and does not. One more than the maximum has the same length and is caught by comparing the
 * digits.
 */
const max = 2n ** 256n - 1n;
test.each([
  ['1e18', `1${'0'.repeat(18)}`],
  ['+15e17', `15${'0'.repeat(17)}`],
  ['1.50e1', '15'],
  ['.5e1', '5'],
  ['0007', '7'],
  ['1e0000000001', '10'],
  ['1e77', `1${'0'.repeat(77)}`],
  [String(max), String(max)],
  [String(max + 1n), undefined],
  ['1e78', undefined],
  ['1e79', undefined],
  ['0e99999999999999999999', undefined],
  ['1.5', undefined],
  ['5.', undefined],
  ['0', undefined],
  ['0.0', undefined],
  ['', undefined],
  ['-1', undefined],
  ['0x10', undefined],
])('the amount %s in a link is %s', (text, amount) => expect(parseUint256(text)).toBe(amount));
