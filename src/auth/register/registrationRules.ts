import { passwordMeetsRules } from '@tavrin/shared-domain';

import { isValidEmail } from '@/services/api/isValidEmail';

export type RegistrationDraft = { email: string; password: string; confirmation: string };

/** What is wrong with the first step. Until the first try only a broken confirmation shows. */
export function registrationErrors(
  { email, password, confirmation }: RegistrationDraft,
  hasTried: boolean,
) {
  const isConfirmed = confirmation !== '' && confirmation === password;
  const isStraying = confirmation !== '' && !password.startsWith(confirmation);
  return {
    email: hasTried && !isValidEmail(email),
    password: hasTried && !passwordMeetsRules(password),
    confirmation: isStraying || (hasTried && !isConfirmed),
  };
}

export const canRegister = (draft: RegistrationDraft) =>
  !Object.values(registrationErrors(draft, true)).includes(true);
