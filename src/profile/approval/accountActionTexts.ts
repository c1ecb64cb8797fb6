import type { TextKey, Translate } from '@/i18n';
import type { AccountActionSession } from '@/services/api/auth';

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
  t(titles[action] ?? 'accountAction.title');

// Parts of the server's sentences. The first match counts: some sentences hold two of them.
const knownParts: readonly (readonly [string, TextKey])[] = [
  ['only the account owner', 'accountAction.passwordOwnerRequired'],
  ['update tavrin', 'accountAction.bindingUpdateRequired'],
  ['original linked account', 'accountAction.originalAccountRequired'],
  ['merchant owner access is required', 'accountAction.errorNoMerchant'],
  ['invalid account action credential', 'accountAction.errorInvalidCredential'],
  ['scanned by another account', 'accountAction.errorScannedByOther'],
  ['no longer available', 'accountAction.errorNotAvailable'],
  ['expired', 'accountAction.errorExpired'],
  ['too many account action requests', 'accountAction.errorRateLimited'],
  ['missing or invalid authorization', 'accountAction.errorUnauthorized'],
];

export function mapAccountActionErrorMessage(t: Translate, message: string): string {
  const text = message.trim();
  if (text === '') return t('accountAction.errorGeneric');
  const [, key] = knownParts.find(([part]) => text.toLowerCase().includes(part)) ?? [];
  return key ? t(key) : text;
}
