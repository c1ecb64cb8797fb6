/*
 * Signs people in by email and password, registers them, resets passwords and renews access
 * tokens; a second group of routes tells an account its role and contexts. Registration and reset
 * share a path: one call mails a code, and a later call brings it back with the new password.
 * Wrong passwords are counted per email in world.signInFailures, and linking a social identity
 * adds to the same count.
 */
import { passwordMeetsRules } from '@tavrin/shared-domain';

import { refuse } from '../http/refuse';
import { authContextsOf } from '../world/contexts';
import type { World } from '../world/createWorld';
import { findCode, mailCode } from '../world/mail';
import { accountByEmail, addAccount, freeHandle } from '../world/people';
import { accountOfRefreshToken, openSession } from '../world/sessions';
import { authUser, signInAs } from '../views/identity';
import { forAccounts, forAnybody } from './call';
import { choice, type Fields, optionalText, text } from './fields';

const WRONG_CREDENTIALS = 'Invalid email or password';
const WRONG_CODE = 'invalid or expired verification code';
const ATTEMPTS_ALLOWED = 10;
const ATTEMPTS_WINDOW_MS = 15 * 60_000;

/**
 * The normalised form is also the key of the failure count, so another capitalisation of an
 * address does not start a new count.
 */
export const readEmail = (body: Fields, name = 'email') => text(body, name).trim().toLowerCase();

export function checkNewPassword(password: string) {
  if (!passwordMeetsRules(password)) refuse(400, 'Password does not meet the rules');
}

/** Finds the account behind an address and a password; too many wrong ones close the address a while. */
export function accountByPassword(world: World, email: string, password: string) {
  const { signInFailures, clock } = world;
  const lately = signInFailures.get(email);
  // The window runs from the first failure and later ones do not extend it.
  const counts = lately && clock.now() - Date.parse(lately.firstAt) < ATTEMPTS_WINDOW_MS;
  // After ten failures the next attempt is refused before the password is compared, so even the
  // right one has to wait until fifteen minutes after the first failure.
  if (counts && lately.count >= ATTEMPTS_ALLOWED) refuse(429, 'Too many sign-in attempts');

  const account = accountByEmail(world, email);
  // An unknown email, an account without a password and a wrong password all count as failures and
  // get the same answer.
  if (account?.password === undefined || account.password !== password) {
    // Failures at 12:00 and 12:14 give a count of 2 with firstAt still 12:00; the next one at
    // 12:15 starts again at 1.
    signInFailures.put({
      id: email,
      count: counts ? lately.count + 1 : 1,
      firstAt: counts ? lately.firstAt : clock.isoNow(),
    });
    return refuse(400, WRONG_CREDENTIALS);
  }
  signInFailures.remove(email);
  return account;
}

const readCode = (body: Fields, purpose: 'REGISTER' | 'RESET') => ({
  email: readEmail(body),
  purpose,
  code: text(body, 'verificationCode').trim(),
});

export const signIn = forAnybody({
  'POST /auth/login/unified': ({ world, body }) => {
    const account = accountByPassword(world, readEmail(body), text(body, 'password'));
    const wanted = optionalText(body, 'accountId');
    // Without an accountId the account itself is selected. A wanted account that is gone or closed
    // does not stop the sign-in but adds selectedAccountMissing, whereas another open account is
    // refused.
    const selected = wanted ? world.accounts.get(wanted) : account;
    if (selected && !selected.closed && selected !== account) refuse(400, WRONG_CREDENTIALS);
    return {
      ...signInAs(world, account),
      ...(selected !== account && { selectedAccountMissing: true }),
    };
  },

  'POST /auth/send-code': ({ world, body }) => {
    choice(body, 'type', ['REGISTER']);
    const email = readEmail(body);
    if (accountByEmail(world, email)) refuse(409, 'EMAIL_ALREADY_REGISTERED');
    mailCode(world, email, 'REGISTER');
  },

  'POST /auth/register': ({ world, body }) => {
    const given = readCode(body, 'REGISTER');
    const password = text(body, 'password');
    if (accountByEmail(world, given.email)) refuse(409, 'EMAIL_ALREADY_REGISTERED');
    const code = findCode(world, given) ?? refuse(400, WRONG_CODE);
    checkNewPassword(password);
    // Marking comes after the password check, so a password that breaks the rules does not use up
    // the code.
    code.usedAt = world.clock.isoNow();
    const handle = freeHandle(world, given.email);
    addAccount(world, { handle, nickname: handle, email: given.email, password });
  },

  'POST /auth/reset-code/unified': ({ world, body }) => {
    const email = readEmail(body);
    // The answer is the same whether or not the email has an account.
    if (accountByEmail(world, email)) mailCode(world, email, 'RESET');
  },

  'POST /auth/verify-reset-code': ({ world, body }) => {
    // The code is checked but not marked as used, because the reset call has to present it again.
    if (!findCode(world, readCode(body, 'RESET'))) refuse(400, WRONG_CODE);
  },

  'POST /auth/reset-password/unified': ({ world, body }) => {
    const given = readCode(body, 'RESET');
    const newPassword = text(body, 'newPassword');
    const code = findCode(world, given) ?? refuse(400, WRONG_CODE);
    const account = accountByEmail(world, given.email) ?? refuse(400, WRONG_CODE);
    checkNewPassword(newPassword);
    code.usedAt = world.clock.isoNow();
    account.password = newPassword;
  },

  'POST /auth/refresh': ({ world, body }) => {
    const account =
      accountOfRefreshToken(world, text(body, 'refreshToken')) ??
      refuse(400, 'Invalid refresh token');
    // The id of the new session serves as the access token.
    return { accessToken: openSession(world, account).id, user: authUser(account) };
  },
});

export const whoIsSignedIn = forAccounts({
  'GET /auth/whoami': ({ world, account }) => ({
    role: 'user',
    userId: account.id,
    walletAddress: account.wallet,
    contexts: authContextsOf(world, account),
  }),
  'GET /auth/contexts': ({ world, account }) => ({
    contexts: authContextsOf(world, account),
    defaultContextId: 'personal',
  }),
  'GET /auth/wallets': ({ world, account }) => ({ contexts: authContextsOf(world, account) }),
});
