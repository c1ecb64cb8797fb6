export const PASSWORD_POLICY = Object.freeze({ minLength: 8, maxLength: 128 });

export type PasswordRules = { length: boolean; number: boolean; uppercase: boolean };

/** Which of the rules a new password keeps. Only ASCII digits and capitals count, as on the server. */
export function evaluatePasswordRules(password: string): PasswordRules {
  return {
    length:
      password.length >= PASSWORD_POLICY.minLength && password.length <= PASSWORD_POLICY.maxLength,
    number: /[0-9]/.test(password),
    uppercase: /[A-Z]/.test(password),
  };
}

export function passwordMeetsRules(password: string): boolean {
  const rules = evaluatePasswordRules(password);
  return rules.length && rules.number && rules.uppercase;
}
