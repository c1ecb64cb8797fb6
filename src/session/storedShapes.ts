import type { AuthContext, AuthUser } from '@/services/api/types';

import type { MerchantIdentity, RememberedLogin } from './types';

// Pages read these records at each start. A field that was damaged, or that a server filled with something
// else than a text, would shut them for good: it counts as missing.

function withTexts<T>(stored: unknown, names: readonly (keyof T & string)[]): Partial<T> {
  const fields = Object.entries(typeof stored === 'object' && stored ? stored : {});
  const isSound = ([name, value]: [string, unknown]) =>
    typeof value === 'string' || !(names as readonly string[]).includes(name);
  return Object.fromEntries(fields.filter(isSound)) as Partial<T>;
}

/** Null where nothing says whose account it is. */
export function readUser(stored: unknown): AuthUser | null {
  const user = withTexts<AuthUser>(stored, [
    'id',
    'publicId',
    'walletAddress',
    'email',
    'nickname',
    'avatarUrl',
  ]);
  if (!user.id || !user.walletAddress) return null;
  return { ...user, publicId: user.publicId || user.id } as AuthUser;
}

/** Null where nothing says which wallet it is. */
export function readContext(stored: unknown): AuthContext | null {
  const context = withTexts<AuthContext>(stored, [
    'contextId',
    'type',
    'walletAddress',
    'label',
    'merchantId',
    'staffId',
    'subWalletId',
    'merchantName',
    'walletLabel',
    'avatarUrl',
  ]);
  if (!context.contextId || !context.walletAddress) return null;
  return { ...context, label: context.label ?? '' } as AuthContext;
}

/** Null unless it can be sent as it is. */
export function readLogin(stored: unknown): RememberedLogin | null {
  const { email, password } = withTexts<RememberedLogin>(stored, ['email', 'password']);
  return email !== undefined && password !== undefined ? { email, password } : null;
}

export const readMerchantIdentity = (stored: unknown) =>
  withTexts<MerchantIdentity>(stored, ['email']).email ? (stored as MerchantIdentity) : null;
