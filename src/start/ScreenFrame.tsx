import { Fragment, type PropsWithChildren, useSyncExternalStore } from 'react';

import { accountScreenStore } from '@/session';
import { LoadingPage } from '@/ui/LoadingPage';

import { routeRules } from './routeRules';
import { startGate } from './startGate';

/**
 * Stands around every screen. A signed-in screen belongs to one account: it starts anew with each
 * change of the account, and is never drawn while the start or a switch still decides whose it is.
 */
export function ScreenFrame({ routeName, children }: PropsWithChildren<{ routeName: string }>) {
  const { revision, switching } = useSyncExternalStore(
    accountScreenStore.subscribe,
    accountScreenStore.getSnapshot,
  );
  const { isReady, isLocked, isAuthorized } = useSyncExternalStore(
    startGate.subscribe,
    startGate.getSnapshot,
  );
  const { isPublic, staysThroughSwitch } = routeRules(routeName.split('/')[0]);
  // A page that was opened by a link has the tabs below it, signed in or not.
  const isOpen = isReady && !isLocked && (isAuthorized || isPublic);

  return (
    <Fragment key={staysThroughSwitch ? routeName : `${routeName}:${revision}`}>
      {switching && !staysThroughSwitch ? (
        <LoadingPage testID="account-switch-loading" />
      ) : (
        isOpen && children
      )}
    </Fragment>
  );
}
