/** The one form in which an address is sent, kept and compared. */
export const normalizeEmail = (email: string) => email.trim().toLowerCase();
