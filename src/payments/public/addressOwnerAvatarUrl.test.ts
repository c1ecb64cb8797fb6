/*
 * Checks which picture stands for each kind of wallet owner, and what is used when it is missing.
 */
import type { AddressOwner } from '@/services/api/types';

import { addressOwnerAvatarUrl } from './addressOwnerAvatarUrl';

const merchant = { logoUrl: 'logo' };
const person = (avatarUrl: string) => ({ user: { avatarUrl } });

// The empty strings matter: a person without a picture gives way to the next of the staff, then to
// the shop's logo.
test.each([
  [{ type: 'USER', user: { avatarUrl: 'face' } }, 'face'],
  [{ type: 'USER', user: { avatarUrl: '' } }, undefined],
  [{ type: 'MERCHANT', merchant }, 'logo'],
  [{ type: 'SUB_WALLET', subWallet: { merchant, staff: [person(''), person('face')] } }, 'face'],
  [{ type: 'SUB_WALLET', subWallet: { merchant, staff: person('') } }, 'logo'],
  [{ type: 'SUB_WALLET', subWallet: { merchant } }, 'logo'],
  [undefined, undefined],
])('%j is shown as %s', (owner, url) =>
  expect(addressOwnerAvatarUrl(owner as AddressOwner | undefined)).toBe(url),
);
