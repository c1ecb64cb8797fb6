/*
 * Pins down how server messages turn into texts for the two approval flows. The translator hands
 * back its key, so a row expects either a key or the server's own words.
 */
import { getCurrentServerEnv } from '@/environment';
import type { Translate } from '@/i18n';

import { mapAccountActionErrorMessage, mapWebLoginErrorMessage } from './errorTexts';

// Production by default, so that the first table gets the plain merchant text.
jest.mock('@/environment', () => ({ getCurrentServerEnv: jest.fn(() => 'production') }));

const t = ((key: string) => key) as Translate;

test.each([
  ['Merchant ACCESS is required', 'webLogin.errorNoMerchant'],
  ['The code expired and is no longer available', 'webLogin.errorNotAvailable'],
  ['Session expired', 'webLogin.errorExpired'],
  ['Invalid session id', 'Invalid session id'],
  [' ', 'webLogin.errorGeneric'],
])('a sign-in that fails with %j reads %s', (message, text) =>
  expect(mapWebLoginErrorMessage(t, message)).toBe(text),
);

test('on staging the missing merchant has its own reason', () => {
  // Holds until the mock is reset; the account cases below don't ask for the environment.
  jest.mocked(getCurrentServerEnv).mockReturnValue('staging');
  expect(mapWebLoginErrorMessage(t, 'merchant access is required')).toBe(
    'webLogin.errorNoMerchantStaging',
  );
});

// The second row holds two known parts, 'expired' and 'scanned by another account': the one that
// stands earlier in the list wins.
test.each([
  ['This session has EXPIRED', 'accountAction.errorExpired'],
  ['Expired, or scanned by another account', 'accountAction.errorScannedByOther'],
  ['Only the account owner can approve this', 'accountAction.passwordOwnerRequired'],
  ['  ', 'accountAction.errorGeneric'],
  [' Something else ', 'Something else'],
])('a change that fails with %j reads %s', (message, text) =>
  expect(mapAccountActionErrorMessage(t, message)).toBe(text),
);
