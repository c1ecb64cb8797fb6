/** E-mail addresses are sent and compared in this form. */
export const normalizeEmail = (email: string) => email.trim().toLowerCase();
