/*
 * Changes an account's password and login email. An email change runs in steps: a code mailed to
 * the current address is checked, then a code goes to the new address while the caller gets a
 * token, and confirm demands both. The pending change is kept in world.emailChanges under that
 * token and belongs to the account that began it.
 */
import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { newSecret } from '../world/ids';
import { findCode, mailCode } from '../world/mail';
import { accountByEmail } from '../world/people';
import type { Account, EmailChange, MailCode } from '../world/records';
import { type Call, forAccounts } from './call';
import { text } from './fields';
import { checkNewPassword, readEmail } from './signIn';

const currentEmailOf = (account: Account) =>
  account.email ?? refuse(400, 'current email is not set');

/**
 * Spaces around a typed code are ignored. The code's record is returned so that confirm can mark
 * it used.
 */
function checkCode(world: World, email: string, purpose: MailCode['purpose'], code: string) {
  return (
    findCode(world, { email, purpose, code: code.trim() }) ??
    refuse(400, 'invalid or expired verification code')
  );
}

/** Mails a code to the new address; only the newest token and code go on. */
function beginEmailChange(world: World, change: Omit<EmailChange, 'id'>) {
  mailCode(world, change.newEmail, 'CHANGE_EMAIL_NEW');
  return { changeEmailToken: world.emailChanges.put({ id: newSecret(), ...change }).id };
}

/**
 * Another account's token is refused just like an unknown one; each caller brings its own wording.
 */
function findEmailChange({ world, account, body }: Call, refusal: string) {
  const change = world.emailChanges.get(text(body, 'changeEmailToken'));
  return change?.accountId === account.id ? change : refuse(400, refusal);
}

/** Password and login address. */
export const credentials = forAccounts({
  'POST /auth/change-password': ({ account, body }) => {
    // An account without a password is refused here too, since no text equals undefined; it has to
    // use set-password.
    if (text(body, 'oldPassword') !== account.password) {
      refuse(400, 'current password is incorrect');
    }
    const newPassword = text(body, 'newPassword');
    checkNewPassword(newPassword);
    account.password = newPassword;
  },

  'POST /auth/set-password': ({ account, body }) => {
    // Keeps this endpoint, which asks for no old password, from replacing an existing one.
    if (account.password) refuse(409, 'Password already set');
    const newPassword = text(body, 'newPassword');
    checkNewPassword(newPassword);
    account.password = newPassword;
  },

  'POST /auth/change-email/old-code': ({ world, account }) =>
    mailCode(world, currentEmailOf(account), 'CHANGE_EMAIL_OLD'),

  'POST /auth/change-email/verify-old-code': ({ world, account, body }) => {
    // Only checks the code and does not mark it used, because new-code asks for the same code
    // again.
    checkCode(world, currentEmailOf(account), 'CHANGE_EMAIL_OLD', text(body, 'oldCode'));
  },

  'POST /auth/change-email/new-code': ({ world, account, body }) => {
    const oldEmail = currentEmailOf(account);
    checkCode(world, oldEmail, 'CHANGE_EMAIL_OLD', text(body, 'oldCode'));
    const newEmail = readEmail(body, 'newEmail');
    if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(newEmail)) refuse(400, 'validation failed');
    if (newEmail === oldEmail) refuse(400, 'new email must be different from current email');
    if (accountByEmail(world, newEmail)) refuse(409, 'EMAIL_ALREADY_REGISTERED');
    return beginEmailChange(world, { accountId: account.id, oldEmail, newEmail });
  },

  'POST /auth/change-email/resend-new-code': (call) => {
    // The old id must be split off: beginEmailChange spreads the change after its new id, so an id
    // left inside would override the new token.
    const { id, ...change } = findEmailChange(call, 'invalid or expired change email token');
    call.world.emailChanges.remove(id);
    return beginEmailChange(call.world, change);
  },

  'POST /auth/change-email/confirm': (call) => {
    const { world, account, body } = call;
    const { id, oldEmail, newEmail } = findEmailChange(call, 'invalid change email token');
    // The address may have changed by another way since the token was given, such as an approved
    // CHANGE_EMAIL action.
    if (account.email !== oldEmail) {
      refuse(409, 'current email has changed. please restart email change.');
    }
    const code = checkCode(world, newEmail, 'CHANGE_EMAIL_NEW', text(body, 'newCode'));
    // Checked again because another account may have taken the address after new-code looked.
    if (accountByEmail(world, newEmail)) refuse(409, 'EMAIL_ALREADY_REGISTERED');
    // Everything is written after the last check, so a refused confirm leaves the code, the token
    // and the address as they were.
    code.usedAt = world.clock.isoNow();
    world.emailChanges.remove(id);
    account.email = newEmail;
    return { email: newEmail };
  },
});
