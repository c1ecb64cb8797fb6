import { passwordMeetsRules } from '@tavrin/shared-domain';

import type { TextKey } from '@/i18n';

type PasswordDraft = {
  /** Undefined where the account has none yet. */
  old?: string;
  next: string;
  confirmation: string;
};

/** The first thing that is wrong. Blanks belong to a password and count. */
export function findPasswordFault({ old, next, confirmation }: PasswordDraft): TextKey | undefined {
  if (old === '' || next === '' || confirmation === '') return 'auth.fillAllFields';
  if (next !== confirmation) return 'auth.passwordMismatch';
  if (next === old) return 'auth.newPasswordSameAsOld';
  return passwordMeetsRules(next) ? undefined : 'auth.passwordRulesNotMet';
}
