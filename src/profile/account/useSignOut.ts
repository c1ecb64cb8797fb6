import { useState } from 'react';

import { signOut } from './signOut';

/** Signing out may wait for the network: the device is taken off the account's push messages first. */
export function useSignOut() {
  const [isSigningOut, setSigningOut] = useState(false);
  return {
    isSigningOut,
    async signOut() {
      setSigningOut(true);
      await signOut().catch((error) => console.error('[account.signOut] failed:', error));
      setSigningOut(false);
    },
  };
}
