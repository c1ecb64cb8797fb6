import type { World } from './createWorld';
import { digest, newId } from './ids';
import type { Account, Session } from './records';

// A token tells whose it is, so that people stay signed in when the sandbox starts again. Anybody on
// this machine may act as any demo account anyway (see the switches).

const sessionNamed = (accountId: string, device: string): Session => ({
  id: `${accountId}.${device}.${digest(`access:${accountId}:${device}`).slice(0, 32)}`,
  refreshToken: `${accountId}.${device}.${digest(`refresh:${accountId}:${device}`).slice(0, 32)}`,
  accountId,
  alive: true,
});

export const openSession = (world: World, account: Account) =>
  world.sessions.put(sessionNamed(account.id, newId().slice(0, 8)));

function findSession(world: World, token: string, kind: 'id' | 'refreshToken') {
  const known = world.sessions.find((session) => session[kind] === token);
  if (known) return known;
  const [accountId = '', device = ''] = token.split('.');
  const session = sessionNamed(accountId, device);
  return session[kind] === token ? world.sessions.put(session) : undefined;
}

/** Ends the access tokens that somebody uses now; `forGood` ends the refresh tokens, too. */
export function endSessions(world: World, account: Account, forGood: boolean) {
  for (const session of world.sessions.all()) {
    if (session.accountId !== account.id) continue;
    session.expired = true;
    if (forGood) session.alive = false;
  }
}

function ownerOf(world: World, session: Session | undefined) {
  const account = session?.alive ? world.accounts.get(session.accountId) : undefined;
  return account?.closed ? undefined : account;
}

export function accountOfAccessToken(world: World, token: string) {
  const session = findSession(world, token, 'id');
  return session?.expired ? undefined : ownerOf(world, session);
}

export const accountOfRefreshToken = (world: World, token: string) =>
  ownerOf(world, findSession(world, token, 'refreshToken'));
