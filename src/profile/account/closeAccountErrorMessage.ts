/*
 * Turns a failed closing into the key of the text to show, which the caller translates.
 */
import type { TextKey } from '@/i18n';
import { getApiErrorCode } from '@/services/api/apiError';

/**
 * With undefined in the value type, the compiler demands a fallback for codes that aren't listed.
 */
const errorTexts: { readonly [code: string]: TextKey | undefined } = {
  ACCOUNT_CLOSURE_BLOCKED_BALANCE: 'profile.closeAccountBalance',
  ACCOUNT_CLOSURE_BLOCKED_PENDING: 'profile.closeAccountPending',
  ACCOUNT_CLOSURE_BLOCKED_MERCHANT: 'profile.closeAccountMerchant',
  ACCOUNT_CLOSURE_INVALID_PASSWORD: 'profile.closeAccountInvalidPassword',
  ACCOUNT_CLOSURE_VERIFICATION_UNAVAILABLE: 'profile.closeAccountVerificationUnavailable',
};

/**
 * An error without a code ends at the same general text as an unlisted one.
 */
export const closeAccountErrorMessage = (error: unknown): TextKey =>
  errorTexts[getApiErrorCode(error) ?? ''] ?? 'profile.closeAccountUnknown';
