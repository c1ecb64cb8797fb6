/*
 * Keeps an account's recovery settings: a list of contacts and the threshold that goes with them.
 * Setup replaces the whole settings object, while adding or removing a contact changes the stored
 * one in place, and each route answers with the settings as they then stand. Contact addresses are
 * lowercased when read, so they can be compared with plain equality.
 */
import { refuse } from '../http/refuse';
import type { Account } from '../world/records';
import { forAccounts } from './call';
import { fieldsOf, text } from './fields';

const MIN_CONTACTS = 3;

const readContact = (account: Account, value: unknown) => {
  const contact = fieldsOf(value);
  const address = text(contact, 'address').toLowerCase();
  // Only the contact's side has been lowercased, so this relies on account.wallet being stored in
  // lowercase.
  if (address === account.wallet) refuse(400, 'Choose somebody other than yourself');
  return { address, nickname: text(contact, 'nickname') };
};

export const recovery = forAccounts({
  'GET /recovery/config': ({ account }) => account.recovery,

  'POST /recovery/setup': ({ world, account, body }) => {
    const { contacts: known } = account.recovery;
    const given = Array.isArray(body.contacts) ? body.contacts : [];
    const contacts = given.map((value) => {
      const contact = readContact(account, value);
      // A contact that was listed before keeps its first addedAt when setup is run again.
      const addedAt = known.find(({ address }) => address === contact.address)?.addedAt;
      return { ...contact, addedAt: addedAt ?? world.clock.isoNow() };
    });
    const threshold = Number(body.threshold);
    // With three contacts a threshold of 2 or 3 passes, while 1 or 4 is refused; a missing
    // threshold becomes NaN and fails the integer test.
    const isPossible =
      contacts.length >= MIN_CONTACTS &&
      Number.isInteger(threshold) &&
      threshold >= 2 &&
      threshold <= contacts.length;
    if (!isPossible) refuse(400, 'Recovery needs three contacts and a threshold among them');
    account.recovery = { enabled: true, threshold, contacts };
    return account.recovery;
  },

  'POST /recovery/contacts': ({ world, account, body }) => {
    const { contacts } = account.recovery;
    const contact = readContact(account, body);
    if (contacts.some(({ address }) => address === contact.address)) {
      refuse(409, 'This contact already exists');
    }
    contacts.push({ ...contact, addedAt: world.clock.isoNow() });
    return account.recovery;
  },

  'DELETE /recovery/contacts/:address': ({ account }, address) => {
    const { recovery: config } = account;
    config.contacts = config.contacts.filter((one) => one.address !== address.toLowerCase());
    // With three contacts and a threshold of 3, removing one leaves 2, which can no longer meet
    // the threshold. Adding a contact later does not set enabled again; setup does.
    if (config.contacts.length < config.threshold) config.enabled = false;
    return config;
  },
});
