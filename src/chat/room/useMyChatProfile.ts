/*
 * Reads the stored user on mount and again whenever the store announces a profile change; a failed
 * read counts as no user.
 */
import { useEffect, useState } from 'react';

import type { AuthUser } from '@/services/api/types';
import { authStore } from '@/session';

/** The signed-in user; null until known. */
export function useMyChatProfile(): AuthUser | null {
  const [user, setUser] = useState<AuthUser | null>(null);
  useEffect(() => {
    let isOpen = true;
    const read = async () => {
      const stored = await authStore.getAuthUser().catch(() => null);
      // A read can end after the unmount; its answer is then dropped.
      if (isOpen) setUser(stored);
    };
    void read();
    const unsubscribe = authStore.subscribeProfile(read);
    return () => {
      isOpen = false;
      unsubscribe();
    };
  }, []);
  return user;
}
