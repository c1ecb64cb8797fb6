/*
 * Runs the steps around the wallet picker: a check for unresolved payments comes before it opens
 * and again before an account is switched. `latest` holds the request that may still act, so
 * answers that come after closing, or after a newer request, are dropped.
 */
import { useRef, useState } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { openRoute } from '@/platform/navigation';
import type { AuthUser } from '@/services/api/types';
import type { FinancialSession } from '@/session';

import { walletTransferIntents, walletTransferScope } from '../../public/walletTransferIntents';
import type { TransferForm } from '../useTransferForm';
import { changeSourceWallet } from './changeSourceWallet';

/** Lets the person pay from another of their accounts. */
export function useSourceWallet(form: TransferForm, onFailed: () => void) {
  const [isOpen, setOpen] = useState(false);
  const { run, isBusy } = useFinancialAction();
  const beginVisit = useVisit();
  const latest = useRef<object>(null); // a closed picker has nothing more to do
  const { card, recipient, route } = form;

  function close() {
    // Clearing this first makes a check that is still running inactive, so it can't reopen the
    // picker.
    latest.current = null;
    setOpen(false);
  }

  /** Payments whose outcome is in doubt come first: under another account nobody would see them. */
  function whenAllIsSettled(next: (session: FinancialSession) => void) {
    const isSeen = beginVisit();
    // A new object for each call; comparing by identity tells this request from a later one.
    const request = {};
    latest.current = request;
    const isActive = () => isSeen() && latest.current === request;
    void run(
      async ({ owner }) => {
        const scope = walletTransferScope(owner);
        const { length } = await walletTransferIntents.listUnresolved(scope);
        return { owner, hasOpen: length > 0 };
      },
      ({ owner, hasOpen }) => {
        if (!isActive()) return;
        if (!hasOpen) return next(owner);
        // The picker gives way to the recovery page, and `next` is not called.
        close();
        openRoute('/wallet-transfer-recovery');
      },
      () => isActive() && onFailed(),
    );
  }

  function choose(account: AuthUser | undefined) {
    if (!account) return close();
    whenAllIsSettled((session) => {
      // Closed first, because the switch replaces this page and doesn't wait for it.
      close();
      // The recipient and Token go along, but a typed amount doesn't; only a link's amount does.
      void changeSourceWallet(account, session, {
        recipient,
        contractAddress: card?.contractAddress ?? route.contractAddress,
        requestedAmountBaseUnits: route.request?.amountBaseUnits,
        chainId: route.request?.chainId,
      });
    });
  }

  return {
    isBusy,
    open: () => whenAllIsSettled(() => setOpen(true)),
    picker: { visible: isOpen, isBusy, onChoose: choose, onClose: close },
  };
}
