/*
 * Turns the server's English error sentences into translated texts for web sign-in and for account
 * changes. Each of the two mappers searches its own ordered list of fragments. On a match the
 * fragment's key is translated; otherwise the trimmed server message is shown as it came, and a
 * blank one becomes the general text.
 */
import { getCurrentServerEnv } from '@/environment';
import type { TextKey, Translate } from '@/i18n';

/** Parts of the server's sentences. The first match counts: some sentences hold two of them. */
type KnownParts = readonly (readonly [string, TextKey])[];

/**
 * Fragments have to be in lower case, since only the message is lowered before the search.
 * 'expired' stands below 'no longer available' for a reason: "The code expired and is no longer
 * available" has to read errorNotAvailable.
 */
const webLoginParts: KnownParts = [
  ['merchant access is required', 'webLogin.errorNoMerchant'],
  ['invalid web login credential', 'webLogin.errorInvalidCredential'],
  ['user context unavailable', 'webLogin.errorLegacyToken'],
  ['scanned by another account', 'webLogin.errorScannedByOther'],
  ['no longer available', 'webLogin.errorNotAvailable'],
  ['expired', 'webLogin.errorExpired'],
  ['too many web login requests', 'webLogin.errorRateLimited'],
  ['missing or invalid authorization', 'webLogin.errorUnauthorized'],
];

const accountActionParts: KnownParts = [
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

/**
 * Gives undefined when no fragment occurs in the message, which sends the mappers to their
 * fallback.
 */
const findKey = (parts: KnownParts, message: string) =>
  parts.find(([part]) => message.toLowerCase().includes(part))?.[1];

export function mapWebLoginErrorMessage(t: Translate, message: string): string {
  const key = findKey(webLoginParts, message);
  const isStagingHint = key === 'webLogin.errorNoMerchant' && getCurrentServerEnv() === 'staging';
  if (isStagingHint) return t('webLogin.errorNoMerchantStaging');
  return key ? t(key) : message.trim() || t('webLogin.errorGeneric');
}

export function mapAccountActionErrorMessage(t: Translate, message: string): string {
  const key = findKey(accountActionParts, message);
  return key ? t(key) : message.trim() || t('accountAction.errorGeneric');
}
