/*
 * Shows and edits the consumer's own profile, gives the handle for its QR code, and closes the
 * account. An edit is first reduced to the fields that were sent, then laid over the account
 * record. Closing needs the password and then passes a series of checks for ties that must be
 * settled first.
 */
import { refuse } from '../http/refuse';
import { consumerProfile } from '../views/identity';
import { isOpen } from '../world/moveValue';
import type { World } from '../world/createWorld';
import type { Account } from '../world/records';
import { forAccounts } from './call';
import { type Fields, optionalText } from './fields';

const TEXT_FIELDS = ['nickname', 'avatarUrl', 'coverUrl', 'bio', 'location'] as const;
const REGION_FIELDS = ['regionProvince', 'regionCity'] as const;

function profileChanges(body: Fields): Partial<Account> {
  const changes: Partial<Account> = {};
  for (const name of TEXT_FIELDS) changes[name] = optionalText(body, name);
  // Region names are the only texts here with a length limit: 80 characters pass, 81 are refused.
  for (const name of REGION_FIELDS) {
    changes[name] = optionalText(body, name);
    if ((changes[name]?.length ?? 0) > 80) refuse(400, `${name} must have at most 80 characters`);
  }
  const country = optionalText(body, 'regionCountryCode');
  // Either case is accepted and stored as capitals, so "ca" becomes "CA" and compares equal to
  // other codes in capitals.
  if (country && !/^[A-Z]{2}$/i.test(country)) {
    refuse(400, 'regionCountryCode must have two letters');
  }
  changes.regionCountryCode = country?.toUpperCase();
  if (typeof body.receiveAirdrops === 'boolean') changes.receiveAirdrops = body.receiveAirdrops;
  // Fields left out are dropped here; otherwise Object.assign would overwrite the stored values
  // with undefined.
  return Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined));
}

/**
 * The order decides which reason the user sees: merchant staff first, then a running transfer in
 * either direction or a held ticket order, then any remaining balance.
 */
function checkClosable(world: World, account: Account) {
  const isRunning = world.operations.find(
    (one) => isOpen(one) && (one.fromWallet === account.wallet || one.toWallet === account.wallet),
  );
  const isHeld = world.ticketOrders.find(
    ({ accountId, status }) => accountId === account.id && status === 'HELD',
  );
  if (world.staff.find(({ accountId }) => accountId === account.id)) {
    refuse(409, 'ACCOUNT_CLOSURE_BLOCKED_MERCHANT');
  }
  if (isRunning || isHeld) refuse(409, 'ACCOUNT_CLOSURE_BLOCKED_PENDING');
  if (world.holdings.find(({ wallet, cents }) => wallet === account.wallet && cents > 0)) {
    refuse(409, 'ACCOUNT_CLOSURE_BLOCKED_BALANCE');
  }
}

export const profile = forAccounts({
  'GET /consumer/profile': ({ account }) => consumerProfile(account),

  'PUT /consumer/profile': ({ world, account, body }) => {
    const changes = profileChanges(body);
    // This must be worked out before the assignment below, after which the two names would be
    // equal. The rooms are told afterwards, when the account already carries the new name.
    const isRenamed = changes.nickname !== undefined && changes.nickname !== account.nickname;
    Object.assign(account, changes);
    if (isRenamed) world.rooms.renameMember(account);
    return consumerProfile(account);
  },

  'GET /consumer/profile/qr': ({ account }) => ({ id: account.handle }),

  'POST /consumer/account/close': ({ world, account, body }) => {
    // An account without a password cannot be closed this way, even if the body leaves the
    // password out too.
    if (!account.password || body.password !== account.password) {
      refuse(400, 'ACCOUNT_CLOSURE_INVALID_PASSWORD');
    }
    checkClosable(world, account);
    account.closed = true;
  },
});
