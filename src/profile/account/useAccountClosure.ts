import { useSyncExternalStore } from 'react';

import type { TextKey } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { closeConsumerAccount } from '@/services/api/profile';
import { createStore } from '@/store/createStore';

import { closeAccountErrorMessage } from './closeAccountErrorMessage';
import { eraseFromDevice } from './signOut';
import type { StoredUser } from './useStoredUser';

/** The account that the server has closed. Its page may be mounted anew before the device forgot it. */
const closedAccountId = createStore<string | undefined>(undefined);

export function useAccountClosure({ phase, accountId }: StoredUser) {
  const closing = useAction();
  const closedId = useSyncExternalStore(closedAccountId.subscribe, closedAccountId.getSnapshot);
  // A device that forgot only half of the account may no longer know whose it was.
  const isForgotten = phase !== 'loading' && accountId === '';
  const isClosed = closedId !== undefined && (isForgotten || closedId === accountId);

  let error: TextKey | undefined;
  if (isClosed && !closing.isBusy) error = 'profile.closeAccountLocalSignOut';
  else if (closing.error) error = closeAccountErrorMessage(closing.error);

  return {
    isClosed,
    isBusy: closing.isBusy,
    error,
    forgetError: closing.forgetError,
    close(password: string) {
      if (isClosed) return;
      void closing.run(async ({ owner, isWanted }) => {
        await accepted(closeConsumerAccount(password, owner));
        closedAccountId.set(accountId); // never to be asked for again
        if ((await isWanted()) && (await eraseFromDevice({ isAccountClosed: true }))) {
          replaceRoute('/login');
        }
      });
    },
  };
}
