/*
 * Follows a failure from the thrown error to the text on the screen: `wordsOf` takes the usable
 * words, `getLocalizedApiErrorMessage` looks them up, and `failedLoadText` joins the two.
 */
import { failedLoadText, getLocalizedApiErrorMessage, wordsOf } from './apiErrors';

/**
 * Answers with the key itself, so the cases can name the chosen key without depending on a
 * dictionary.
 */
const key = ((name: string) => name) as never;

// A full stop is enough to miss the anchored pattern for `Current email is not set`, so that text
// is shown as sent. `CONTEXT_UNAVAILABLE` matches no row but has the form of a code, which leads
// to the fallback.
test.each([
  [undefined, 'common.failed'],
  ['  \n', 'common.failed'],
  ['Network request failed', 'common.networkError'],
  ['Session expired', 'profile.switchAccountReauthRequired'],
  ['payer and  receiver\nwallet cannot be the SAME', 'common.sameWalletAddress'],
  ['收付款地址不能相同', 'common.sameWalletAddress'],
  ['Error: current password is incorrect!', 'profile.oldPasswordIncorrect'],
  ['Current email is not set', 'profile.changeEmailNotSet'],
  ['Current email is not set.', 'Current email is not set.'],
  [' PAYMENT_SESSION_EXPIRED ', 'paymentErrors.sessionExpired'],
  ['Token balance is zero', 'paymentErrors.balanceUnavailable'],
  ['GIFT_NOT_FRIENDS', 'chatx.giftErrNotFriends'],
  ['GIFT_SOMETHING_NEW', 'chatx.actionFailed'],
  ['CONTEXT_UNAVAILABLE', 'common.failed'],
  ['GIFT-NOT-FRIENDS', 'GIFT-NOT-FRIENDS'],
])('the message %j shows %s', (message, shown) => {
  expect(getLocalizedApiErrorMessage(key, message, 'common.failed')).toBe(shown);
});

// Real English appears here because `wordsOf` translates by itself and takes no `t`.
test.each([
  [new Error('Wrong password'), 'Wrong password'],
  [new Error('API error: 403'), ''],
  [new Error('Upload failed: 413'), ''],
  [new Error('API error: 408'), 'Please give it another try in a moment.'],
  [new Error('Upload failed: 502'), 'Please give it another try in a moment.'],
  [new TypeError("Cannot read properties of undefined (reading 'user')"), ''],
  ['thrown text', ''],
])('%s has the words %j for people', (error, words) => expect(wordsOf(error)).toBe(words));

test.each([
  ['API error: 404', 'common.pleaseTryLater'],
  ['The shop is closed', 'The shop is closed'],
])('a page that fails with %j shows %s', (message, shown) => {
  expect(failedLoadText(key, new Error(message))).toBe(shown);
});
