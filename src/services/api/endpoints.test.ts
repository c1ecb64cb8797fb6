/*
 * Checks what the endpoint functions hand to apiRequest, which is mocked so that nothing leaves
 * the process. Most of it is a table of calls and the exact paths they must give; the rest looks
 * at bodies, contexts and the failure for a missing identifier. The last test follows an accepted
 * friend request to the listeners of its event.
 */
import { getApiErrorCode } from './apiError';
import { getConsumerAssets, getConsumerCardDetail } from './assets';
import { verifyChatTransfer } from './chatMoney';
import { apiRequest } from './client';
import { getDropboxItems } from './dropbox';
import { acceptChatFriendRequest, getChatFriendRequests, sendChatFriendRequest } from './friends';
import { groupApi } from './groups';
import { deleteLedgerPost, getLedgerTimeline } from './ledger';
import { saveFavorite } from './ledgerReactions';
import { getConsumerMerchantDetail, getMerchantAirdrops, searchMerchants } from './merchants';
import { listConsumerNotices, markPersonalIncomingNoticeRead } from './notices';
import { verifyWalletOperation } from './orders';
import { setPaymentSecurityPin } from './paymentSecurity';
import { getPaymentSession } from './paymentSessions';
import { getLocationSuggestions } from './places';
import { transferToken } from './tokens';
import { getUserTransactions } from './transactions';
import { subscribeFriendRequestsChanged } from '../push/friendRequestEvents';

// The endpoint modules import the timeout from the same module, so the mock has to supply it as
// well; the transfer test expects this very number.
jest.mock('./client', () => ({ CHAIN_TIMEOUT_MS: 120_000, apiRequest: jest.fn() }));
jest.mock('@/platform/random', () => ({})); // the phone's, which Node can't load
const request = jest.mocked(apiRequest);
/**
 * The trip through JSON drops fields that are undefined, so the options look as they would once
 * written out, and missing options become an empty object.
 */
const lastRequest = () => {
  const [path, options] = request.mock.lastCall!;
  return [path, JSON.parse(JSON.stringify(options ?? {}))];
};

// The reset wipes the recorded calls and the answer alike, so the default answer has to be set
// anew for each test.
beforeEach(() => request.mockReset().mockResolvedValue({ code: 0, message: 'ok', data: {} }));

/**
 * Shared by both kinds of verification below. It always holds an orderId, yet only the path for
 * ORDER_PAYMENT may carry it.
 */
const operation = {
  idempotencyKey: 'k',
  tokenAddress: '0xa',
  amountCents: '5',
  sourceAddress: '0xb',
  targetAddress: '0xc',
  orderId: 'o',
};

// Paths are compared as whole strings, so the order of the parameters and the way of encoding
// count too: a space becomes %20 in the merchant search but + in the place search. Identifiers
// with a slash or a question mark must stay within one segment, as a/b? does by turning into
// a%2Fb%3F.
test.each([
  [() => getConsumerAssets(), '/consumer/assets?source=personal'],
  [() => getConsumerAssets('a&b'), '/consumer/assets?source=personal&merchantId=a%26b'],
  [() => getMerchantAirdrops('m'), '/consumer/merchants/m/airdrops'],
  [
    () => searchMerchants('tea & co'),
    '/discover/merchants?search=tea%20%26%20co&page=1&pageSize=20',
  ],
  [
    () => getLocationSuggestions('New York', 'fr'),
    '/places/autocomplete?input=New+York&language=fr',
  ],
  [() => getDropboxItems(), '/dropbox'],
  [() => getUserTransactions({ search: '  ' }), '/transactions?page=1&pageSize=20'],
  [
    () => getLedgerTimeline({ cursor: 'c', filter: 'posts' }),
    '/ledger/timeline?cursor=c&filter=posts',
  ],
  [() => saveFavorite('TOKEN', '0x/1'), '/ledger/favorites/TOKEN/0x%2F1'],
  [() => getChatFriendRequests(), '/chat/friends/requests?direction=incoming'],
  [
    () => listConsumerNotices('a b', { token: 't' }),
    '/wallet-notices/consumer?ticketNotices=1&cursor=a%20b',
  ],
  [
    () => markPersonalIncomingNoticeRead('n/1', { token: 't' }),
    '/wallet-notices/personal/n%2F1/read',
  ],
  [() => groupApi.candidates(), '/chat/groups/candidates?q='],
  [() => groupApi.detail('a/b?'), '/chat/groups/a%2Fb%3F'],
  [
    () => verifyChatTransfer({ operationId: 'o', expectedAmountCents: '5', peerUserId: 'u' }),
    '/chat/transfers/o/verify?expectedAmountCents=5&peerUserId=u',
  ],
  [
    () => verifyWalletOperation({ kind: 'TRANSFER', ...operation }),
    '/consumer/wallet/operations/verify?kind=TRANSFER&idempotencyKey=k&tokenAddress=0xa&amountCents=5&sourceAddress=0xb&targetAddress=0xc',
  ],
  [
    () => verifyWalletOperation({ kind: 'ORDER_PAYMENT', ...operation }),
    '/consumer/wallet/operations/verify?kind=ORDER_PAYMENT&idempotencyKey=k&tokenAddress=0xa&amountCents=5&sourceAddress=0xb&targetAddress=0xc&orderId=o',
  ],
])('asks for the right address: %#', async (ask, path) => {
  await ask();
  expect(lastRequest()[0]).toBe(path);
});

test('an address that lacks its identifier fails like a request, and asks nobody', async () => {
  // The failure has to arrive as a rejected promise: an error thrown straight from the call would
  // never reach this catch.
  const answer = getConsumerMerchantDetail('').catch(getApiErrorCode);
  expect(await answer).toBe('INVALID_PATH_PARAMETER');
  expect(request).not.toHaveBeenCalled();
});

test('a transfer sends all that it holds, and its key and authorization when it has them', async () => {
  // The extra field shows that the body takes over whatever the transfer holds, except for
  // tokenAddress, which is missing from the expected body.
  const transfer = { tokenAddress: '0xa', toAddress: '0xb', amount: '1.00', later: 'a new field' };
  await transferToken(transfer);
  // Without a caller the transfer runs in the personal context, and neither a key nor an
  // authorization shows up.
  expect(lastRequest()[1]).toEqual({
    method: 'POST',
    body: { toAddress: '0xb', amount: '1.00', later: 'a new field' },
    contextId: 'personal',
    timeout: 120_000,
  });
  // The key joins the body, while the authorization travels beside it as an option of the request.
  await transferToken(transfer, { idempotencyKey: 'k', authorization: 'a' }, { token: 't' });
  expect(lastRequest()[1]).toMatchObject({
    token: 't',
    body: { idempotencyKey: 'k' },
    paymentAuthorization: 'a',
  });
});

test('optional fields stay out of the body', async () => {
  await sendChatFriendRequest('u');
  expect(lastRequest()[1].body).toEqual({ addresseeId: 'u', source: 'SEARCH' });
  await setPaymentSecurityPin('123456', '');
  expect(lastRequest()[1].body).toEqual({ newPin: '123456' });
  // The expected version goes in the body of the DELETE, not in its path.
  await deleteLedgerPost('p', 3);
  expect(lastRequest()[1]).toEqual({ method: 'DELETE', body: { expectedVersion: 3 } });
});

test('a missing context is the personal wallet', async () => {
  // An explicit null is treated like a context that was left out.
  await getPaymentSession('s', { contextId: null });
  expect(lastRequest()[1].contextId).toBe('personal');
  await getConsumerCardDetail('0xa', { contextId: 'merchant:1' });
  expect(lastRequest()[1].contextId).toBe('merchant:1');
});

test('an answered friend request tells the lists, and no listener can spoil it', async () => {
  // Throws on purpose: accepting the request must still resolve with the server's answer.
  const heard = jest.fn(() => {
    throw new Error('listener');
  });
  // Keeps console.error quiet while the listener throws; it is restored at the end of the test.
  const log = jest.spyOn(console, 'error').mockImplementation();
  const unsubscribe = subscribeFriendRequestsChanged(heard);
  await expect(acceptChatFriendRequest('f')).resolves.toMatchObject({ code: 0 });
  expect(heard).toHaveBeenCalledTimes(1);
  // Without this the throwing listener would stay subscribed after the test.
  unsubscribe();
  log.mockRestore();
});
