/*
 * Turns a stored account into the shapes that the API answers with: the signed-in user, the result
 * of a login and the consumer profile. signInAs opens a session and embeds authUser in its result.
 */
import type { AuthUser, ConsumerProfile, LoginResult } from '@/services/api/types';

import { authContextsOf } from '../world/contexts';
import type { World } from '../world/createWorld';
import type { Account } from '../world/records';
import { openSession } from '../world/sessions';

/**
 * An empty email or avatar is left out altogether, and of the password only its presence goes out.
 */
export const authUser = (account: Account): AuthUser => ({
  id: account.id,
  publicId: account.handle,
  walletAddress: account.wallet,
  ...(account.email && { email: account.email }),
  nickname: account.nickname,
  ...(account.avatarUrl && { avatarUrl: account.avatarUrl }),
  hasPassword: Boolean(account.password),
});

export function signInAs(world: World, account: Account): LoginResult {
  const session = openSession(world, account);
  return {
    role: 'user',
    accessToken: session.id,
    refreshToken: session.refreshToken,
    user: authUser(account),
    contexts: authContextsOf(world, account),
    defaultContextId: 'personal',
  };
}

/**
 * Here the id is the handle, whereas authUser gives the account's own id and the handle as
 * publicId.
 */
export const consumerProfile = (account: Account): ConsumerProfile => ({
  id: account.handle,
  nickname: account.nickname,
  avatarUrl: account.avatarUrl,
  coverUrl: account.coverUrl,
  bio: account.bio,
  location: account.location,
  email: account.email ?? null,
  locale: account.locale,
  receiveAirdrops: account.receiveAirdrops,
  regionCountryCode: account.regionCountryCode,
  regionProvince: account.regionProvince,
  regionCity: account.regionCity,
});
