/*
 * Reads the saved accounts once, tracks which one is selected, and carries out the switch. The
 * current account starts out selected, so nothing can be switched until another is picked. A
 * switch first asks for permission, then lets authStore change the session, and ends on the tabs,
 * with an error, or at the sign-in page.
 */
import { useEffect, useState } from 'react';

import { type TextKey } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import type { AuthUser } from '@/services/api/types';
import { authStore } from '@/session';
import { askToOpen } from '@/session/appLock';

import { signInAgain } from './accountSwitching';

type List = { phase: 'loading' } | { phase: 'ready'; accounts: AuthUser[] };

/** What could be read: one failed read must not hide the other, nor keep the page loading. */
async function readAccounts() {
  const [accounts, user] = await Promise.allSettled([
    authStore.getSavedAccounts(),
    authStore.getAuthUser(),
  ]);
  return {
    accounts: accounts.status === 'fulfilled' ? accounts.value : [],
    currentId: user.status === 'fulfilled' ? user.value?.publicId : undefined,
  };
}

export function useSavedAccounts() {
  const [list, setList] = useState<List>({ phase: 'loading' });
  const [currentId, setCurrentId] = useState<string>();
  const [selectedId, select] = useState<string>();
  const [isSwitching, setSwitching] = useState(false);
  const [error, setError] = useState<TextKey>();

  useEffect(() => {
    // Set when the page is left, so that a late read no longer touches its state.
    let isLeft = false;
    void readAccounts().then((read) => {
      if (isLeft) return;
      setList({ phase: 'ready', accounts: read.accounts });
      setCurrentId(read.currentId);
      select(read.currentId);
    });
    return () => {
      isLeft = true;
    };
  }, []);

  // With A current, selecting A gives false and B gives true.
  const canSwitch = selectedId !== undefined && selectedId !== currentId && !isSwitching;

  async function switchAccount() {
    if (!canSwitch || list.phase !== 'ready') return;
    setError(undefined);
    setSwitching(true);
    const account = list.accounts.find(({ publicId }) => publicId === selectedId);
    const permission = await askToOpen(account ?? {});
    // Without permission the store isn't touched, and the answer itself goes through the checks
    // below as the result.
    const result = permission === 'open' ? await authStore.switchToAccount(selectedId) : permission;
    setSwitching(false);
    // A refusal is the person's own choice, so it shows no error.
    if (result === 'refused') return;
    if (result === 'ok') return replaceRoute('/(tabs)');
    if (result === 'server-away') return setError('common.networkError');
    if (result === 'server-stumbled') return setError('common.pleaseTryLater');
    // Any other result means that the stored sign-in won't do: the login page opens with this
    // account's email and ID filled in.
    setError('profile.switchAccountReauthRequired');
    signInAgain(account ?? {});
  }

  return { list, currentId, selectedId, select, isSwitching, canSwitch, error, switchAccount };
}
