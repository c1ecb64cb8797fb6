/*
 * Picks the heading for a requested account change: the action is looked up in a table of text
 * keys, and one that the table lacks gets the general heading instead of an undefined key.
 */
import type { TextKey, Translate } from '@/i18n';
import type { AccountActionSession } from '@/services/api/approvals';

const titles: Record<AccountActionSession['action'], TextKey> = {
  SET_PASSWORD: 'accountAction.actionSetPassword',
  UNBIND_WALLET: 'accountAction.unbindWallet',
  TRANSFER_WALLET_BINDING: 'accountAction.transferWalletBinding',
  CHANGE_EMAIL: 'accountAction.actionChangeEmail',
  CHANGE_PHONE: 'accountAction.actionChangePhone',
  CHANGE_PASSWORD: 'accountAction.actionChangePassword',
};

/** A newer server may know changes that this app doesn't. */
export const actionTitle = (t: Translate, action: AccountActionSession['action']) =>
  t(Object.hasOwn(titles, action) ? titles[action] : 'accountAction.title');
