import { useEffect, useState, useSyncExternalStore } from 'react';

import { createOwnerWatch } from './createOwnerWatch';
import { authStore, registerLogoutHook, subscribeSessionOwner } from './authStore';

/**
 * The signed-in account as a proof that calls and checks can carry. `owner` is null while it loads
 * and when nobody is signed in; a new one means: load the screen again. `ownerRef` holds the same
 * for the moment of an action, `isCurrent` is to be asked after every wait.
 */
export function useAccountOwner() {
  const [{ watch, ownerRef }] = useState(() => {
    const created = createOwnerWatch({ authStore, registerLogoutHook, subscribeSessionOwner });
    const ref = {
      get current() {
        return created.getSnapshot();
      },
    };
    return { watch: created, ownerRef: ref };
  });
  useEffect(() => watch.start(), [watch]);
  const owner = useSyncExternalStore(watch.subscribe, watch.getSnapshot);
  return { owner, ownerRef, isCurrent: watch.isCurrent };
}
