import { useRef, useState } from 'react';

import { wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { useWayOut } from '@/loading/useWayOut';
import { goBack } from '@/platform/navigation';
import { isOutcomeUnknown } from '@/services/api/apiError';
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
  const isInDoubt = useRef(false);
  const hasRejected = useRef(false);
  const hasLeft = useRef(false);

  const textOf = (error: unknown) => errorText(wordsOf(error));

  /** A code serves once. After a lost answer, one that is used up tells that the approval got through. */
  async function isUsedUp(owner: AccountOwner) {
    const refusal = await scan(code, owner).then(
      () => '',
      (error) => wordsOf(error),
    );
    return !hasRejected.current && /no longer available/i.test(refusal);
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
        async ({ owner }) => {
          try {
            await send(owner);
          } catch (error) {
            isInDoubt.current ||= isOutcomeUnknown(error);
            if (!isInDoubt.current || !(await isUsedUp(owner))) throw error;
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
