import { useState } from 'react';

import { createStore } from '@/store/createStore';

import { NO_AMOUNT } from '../form/followInputs';
import type { Transfer } from './rules/judgeTransfer';
import type { TransferRoute } from './rules/transferRoute';

type Typed = Pick<Transfer, 'recipient' | 'origin'> & { routeKey: string; note: string };

const beginOf = ({ key, recipient, chat }: TransferRoute): Typed => ({
  routeKey: key,
  recipient: recipient ?? '',
  origin: recipient === undefined && !chat ? 'DEFAULT_ISSUER' : 'EXPLICIT',
  note: '',
});

/**
 * What somebody has typed. It stays when they look at another page and come back; a page that is opened
 * for something else begins with that, and keeps only the amount.
 */
export function useKeptForm(route: TransferRoute) {
  const [amount] = useState(() => createStore(NO_AMOUNT));
  const [typed, setTyped] = useState(() => beginOf(route));
  const current = typed.routeKey === route.key ? typed : beginOf(route);
  if (current !== typed) setTyped(current);
  return {
    amount,
    recipient: current.recipient,
    origin: current.origin,
    note: current.note,
    /** Whatever is typed, scanned or picked counts from then on, also an empty text. */
    setRecipient: (recipient: string) =>
      setTyped((former) => ({ ...former, recipient, origin: 'EXPLICIT' })),
    setNote: (note: string) => setTyped((former) => ({ ...former, note })),
  };
}

export type KeptForm = ReturnType<typeof useKeptForm>;
