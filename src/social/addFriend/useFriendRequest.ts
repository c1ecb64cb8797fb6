import { useState } from 'react';

import { useAction } from '@/loading/useAction';
import type { FriendRequestSource, FriendshipStatus } from '@/services/api/types';

import { askToBeFriends } from '../public/changePeople';

type Options = {
  source: FriendRequestSource;
  /** Whom the dialog asks from the beginning. */
  first?: string;
  onSent: (userId: string, status: FriendshipStatus) => void;
  /** The request may have arrived all the same. */
  onFailed: (userId: string, error: unknown) => void;
};

export type FriendRequest = ReturnType<typeof useFriendRequest>;

/** The dialog that asks somebody to be friends: open while there is a target. */
export function useFriendRequest({ source, first, onSent, onFailed }: Options) {
  const [target, setTarget] = useState(first);
  const [greeting, setGreeting] = useState('');
  const sending = useAction();

  return {
    isOpen: target !== undefined,
    greeting,
    setGreeting,
    isSending: sending.isBusy,
    error: sending.error,

    open(userId: string) {
      sending.forgetError();
      setGreeting('');
      setTarget(userId);
    },
    /** Leads from a failure back to the greeting, and from there out. */
    dismiss() {
      if (sending.isBusy) return;
      if (sending.error === undefined) setTarget(undefined);
      else sending.forgetError();
    },
    send() {
      if (target === undefined) return;
      const request = { message: greeting.trim(), source };
      void sending.run(
        () => askToBeFriends(target, request),
        (status) => {
          setTarget(undefined);
          onSent(target, status);
        },
        (error) => onFailed(target, error),
      );
    },
  };
}
