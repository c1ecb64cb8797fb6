/*
 * Checks how server messages become label keys, with the environment faked as production and a
 * translator that returns the key itself.
 */
import { getCurrentServerEnv } from '@/environment';

import { mapWebLoginErrorMessage } from './mapWebLoginErrorMessage';

jest.mock('@/environment', () => ({ getCurrentServerEnv: jest.fn(() => 'production') }));

const key = ((name: string) => name) as never;

// The first row shows that case doesn't matter. The second holds two known parts and must take the
// one listed earlier, and an unknown sentence comes back unchanged.
test.each([
  ['Merchant ACCESS is required', 'webLogin.errorNoMerchant'],
  ['The code expired and is no longer available', 'webLogin.errorNotAvailable'],
  ['Session expired', 'webLogin.errorExpired'],
  ['Invalid session id', 'Invalid session id'],
  [' ', 'webLogin.errorGeneric'],
  [undefined, 'webLogin.errorGeneric'],
])('%j reads %s', (message, text) => expect(mapWebLoginErrorMessage(key, message)).toBe(text));

test('on staging the missing merchant has its own reason', () => {
  jest.mocked(getCurrentServerEnv).mockReturnValue('staging');
  expect(mapWebLoginErrorMessage(key, 'merchant access is required')).toBe(
    'webLogin.errorNoMerchantStaging',
  );
});
