import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { unifiedLogin } from '@/services/api/signIn';

/** Finds out after a lost answer whether a password holds. Signs nobody in; fails without an answer. */
export async function acceptsPassword(email: string, password: string): Promise<boolean> {
  try {
    await accepted(unifiedLogin(email, password));
    return true;
  } catch (error) {
    if (isOutcomeUnknown(error)) throw error;
    return false;
  }
}
