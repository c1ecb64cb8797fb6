/** Enough to catch a slip of the finger; the mailed code proves the rest. */
export const isValidEmail = (text: string) =>
  /^[^\s@]+@(?=[^\s@]+\.)[^\s@]*[^\s@.]$/.test(text.trim());
