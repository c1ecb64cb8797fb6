import { Fragment, type PropsWithChildren, useSyncExternalStore } from 'react';

import { accountScreenStore } from '@/session';
import { LoadingPage } from '@/ui/LoadingPage';

import { PUBLIC_ROUTES } from './createStartGate';
import type { ProtectedRoute } from './useProtectedRoute';

type Props = PropsWithChildren<{ routeName: string; gate: ProtectedRoute; canDraw: boolean }>;

/**
 * Stands around every screen. A signed-in screen belongs to one account: it starts anew with each
 * change of the account and is never drawn while the start or a switch still decides whose it is.
 */
export function ScreenFrame({ routeName, gate, canDraw, children }: Props) {
  const { revision, switching } = useSyncExternalStore(
    accountScreenStore.subscribe,
    accountScreenStore.getSnapshot,
  );
  const isPublic = PUBLIC_ROUTES.includes(routeName);
  const isExempt = isPublic || routeName === 'switch-account';
  const isHidden =
    !canDraw || !gate.isReady || gate.biometricLocked || (gate.redirectTo && !isPublic);

  return (
    <Fragment key={isExempt ? routeName : `${routeName}:${revision}`}>
      {switching && !isExempt ? (
        <LoadingPage testID="account-switch-loading" />
      ) : isHidden ? null : (
        children
      )}
    </Fragment>
  );
}
