import type { SignInWithGoogle } from './types';

/** Stands in for the phone's list of accounts: the sandbox takes the name of one of its people. */
export const signInWithGoogle: SignInWithGoogle = async () => {
  const account = globalThis.prompt('Google account (the sandbox knows: known, linked, new)');
  if (account) return account;
  throw Object.assign(new Error('No account was picked'), { code: 'ERR_REQUEST_CANCELED' });
};
