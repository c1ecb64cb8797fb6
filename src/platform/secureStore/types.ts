/** Secrets, kept where the phone keeps its own. Keys hold letters, digits, ".", "-" and "_". */
export type SecureStore = {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
};
