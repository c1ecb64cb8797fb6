/*
 * Turns a server's error message into a text for the person by looking for known phrases in it. A
 * message without one is shown as it came, only trimmed, and an empty one gets the generic text.
 */
import { getCurrentServerEnv } from '@/environment';
import type { TextKey, Translate } from '@/i18n';

// Parts of the server's sentences. The first match counts: some sentences hold two of them.
const knownParts: readonly (readonly [string, TextKey])[] = [
  ['merchant access is required', 'webLogin.errorNoMerchant'],
  ['invalid web login credential', 'webLogin.errorInvalidCredential'],
  ['user context unavailable', 'webLogin.errorLegacyToken'],
  ['scanned by another account', 'webLogin.errorScannedByOther'],
  ['no longer available', 'webLogin.errorNotAvailable'],
  ['expired', 'webLogin.errorExpired'],
  ['too many web login requests', 'webLogin.errorRateLimited'],
  ['missing or invalid authorization', 'webLogin.errorUnauthorized'],
];

export function mapWebLoginErrorMessage(t: Translate, message: unknown): string {
  const text = String(message ?? '').trim();
  if (text === '') return t('webLogin.errorGeneric');
  // Only the message is lowered here, so the parts themselves must stay in lower case. Without a
  // match the empty list leaves `key` undefined.
  const [, key] = knownParts.find(([part]) => text.toLowerCase().includes(part)) ?? [];
  if (!key) return text;
  const isStagingHint = key === 'webLogin.errorNoMerchant' && getCurrentServerEnv() === 'staging';
  return t(isStagingHint ? 'webLogin.errorNoMerchantStaging' : key);
}
