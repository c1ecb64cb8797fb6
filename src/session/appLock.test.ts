/*
 * Follows one lock through a change of e-mail, using the real plainStore and a mocked signed-in
 * user.
 */
import { plainStore } from '@/platform/plainStore';
import type { AuthUser } from '@/services/api/types';

import { isAppLocked, isCurrentAccountLocked, setAppLock } from './appLock';
import { authStore } from './authStore';

jest.mock('@/platform/biometrics', () => ({}));
jest.mock('./authStore', () => ({ authStore: { getAuthUser: jest.fn() } }));

const mia = { walletAddress: '0xA1', email: 'mia@cafe.test' } as AuthUser;
const withNewEmail = { ...mia, email: 'mia@books.test' };

test('a lock that was kept by the e-mail alone outlives a change of it', async () => {
  jest.mocked(authStore.getAuthUser).mockResolvedValue(mia);
  await plainStore.setItem('biometricEnabled:staff:mia@cafe.test', 'true');
  // The new address and wallet 0xA1 have no entry yet, so nothing is found.
  expect(await isAppLocked(withNewEmail)).toBe(false);
  // Finds the lock by the old e-mail and copies it to the wallet, which the next check relies on.
  expect(await isCurrentAccountLocked()).toBe(true); // at the next start of the app
  expect(await isAppLocked(withNewEmail)).toBe(true);
  // Removes both entries, the wallet's and the e-mail's.
  await setAppLock(mia, false);
  expect(await isCurrentAccountLocked()).toBe(false);
});
