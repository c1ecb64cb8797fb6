import { useEffect, useRef, useState } from 'react';

import { wordsOf } from '@/i18n/apiErrors';
import { createPolling } from '@/loading/createPolling';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { useWayOut } from '@/loading/useWayOut';
import { goBack } from '@/platform/navigation';
import { getApiErrorStatus, isOutcomeUnknown } from '@/services/api/apiError';
import type { AccountOwner } from '@/session';

export type ScannedCode = { sessionId: string; scanSecret: string };

type Requests<Session> = {
  /** The same function at each drawing. */
  scan: (code: ScannedCode, owner: AccountOwner) => Promise<Session>;
  reject: (code: ScannedCode) => Promise<unknown>;
  errorText: (words: string) => string;
};

/** What the merchants' web console asks for by a scanned code, to be approved or declined. */
export function useApproval<Session extends object>(
  code: ScannedCode,
  { scan, reject, errorText }: Requests<Session>,
) {
  const { sessionId, scanSecret } = code;
  const scanned = useLoaded(
    (owner) => scan({ sessionId, scanSecret }, owner),
    [scan, sessionId, scanSecret],
  );
  const approval = useAction();
  const [isDeclining, setDeclining] = useState(false);
  const [isApproved, setApproved] = useState(false);
  /** After an approval without an answer; missing where there is nothing to doubt. */
  const endDoubt = useRef<() => void>(undefined);
  useEffect(() => () => endDoubt.current?.(), []);
  const hasRejected = useRef(false);
  const hasLeft = useRef(false);

  const textOf = (error: unknown) => errorText(wordsOf(error));

  /**
   * A code serves once. Right after a lost answer, one that is used up tells that the approval got through,
   * and one that still serves that it didn't. Fails while nobody can tell.
   */
  async function isUsedUp(owner: AccountOwner) {
    try {
      await scan(code, owner);
      return false;
    } catch (error) {
      if (isOutcomeUnknown(error) || getApiErrorStatus(error) === 429) throw error;
      return !hasRejected.current && /no longer available/i.test(wordsOf(error));
    }
  }

  /** The doubt ends once the request is seen to be open: it may be declined from then on. */
  function lookAgain(owner: AccountOwner) {
    const looking = createPolling(() => isUsedUp(owner), { isOver: () => true });
    const stop = looking.start((isUsed) => !isUsed && endDoubt.current?.());
    endDoubt.current = () => {
      stop();
      endDoubt.current = undefined;
    };
  }

  /** Once: an answer that comes late must not lead back a page further. */
  function leave() {
    if (hasLeft.current) return;
    hasLeft.current = true;
    goBack();
  }
  const leaveOnceSeen = useWayOut(leave);

  /** At most one. It goes out although the page may be gone by then. */
  async function rejectOnce() {
    if (hasRejected.current) return;
    hasRejected.current = true;
    await reject(code).catch(() => {
      // The web page gives up by itself after a while.
    });
  }

  return {
    session: scanned.phase === 'ready' ? scanned.data : undefined,
    scanError: scanned.phase === 'failed' ? textOf(scanned.error) : undefined,
    isApproved,
    isApproving: approval.isBusy,
    isDeclining,
    failure: approval.error === undefined ? undefined : textOf(approval.error),
    leave,

    approve(send: (owner: AccountOwner) => Promise<unknown>) {
      if (hasRejected.current) return;
      void approval.run(
        async ({ owner, isWanted }) => {
          try {
            await send(owner);
          } catch (error) {
            if (!endDoubt.current && !isOutcomeUnknown(error)) throw error;
            endDoubt.current?.();
            const isUsed = await isUsedUp(owner).catch(() => undefined);
            if (isUsed === undefined && (await isWanted())) lookAgain(owner);
            if (!isUsed) throw error;
          }
        },
        () => setApproved(true),
      );
    },

    async decline() {
      setDeclining(true);
      await rejectOnce();
      leaveOnceSeen();
    },

    /** From the bar. Who leaves an open question says no to it, without waiting for the answer. */
    back() {
      if (scanned.phase === 'ready' && !isApproved) void rejectOnce();
      leave();
    },
  };
}

export type Approval<Session extends object> = ReturnType<typeof useApproval<Session>>;
