import { accountScreenStore, authStore } from '@/session';

type Changes = Parameters<typeof authStore.updateCurrentAccountUser>[0];

/**
 * To be called before the server is asked for a change. What that gives stores the accepted change for other
 * pages and the next sign-in, also when the token was renewed or the page closed meanwhile.
 */
export function beginUserUpdate() {
  const screens = accountScreenStore.getSnapshot();
  return async (changes: Changes): Promise<void> => {
    try {
      const owner = await authStore.getAccountOwner({ settled: true });
      if (!owner || !accountScreenStore.isCurrent(screens)) return;
      await authStore.updateCurrentAccountUser(changes, owner);
    } catch (error) {
      console.warn('[account.updateUser] failed:', error); // the next sign-in brings it anyway
    }
  };
}
