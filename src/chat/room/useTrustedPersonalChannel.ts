import { useEffect, useState } from 'react';

import type { NoticeChannel } from '@/services/api/types';
import { getPersonalNoticeChannel } from '@/services/matrix';
import { type FinancialSession, useFinancialRuns } from '@/session';

/** The server's word that a room is the one where the notice bot tells of this account's wallet. */
export type TrustedNoticeChannel = {
  readonly session: FinancialSession;
  readonly channel: NoticeChannel;
};

/** Null for every other room, and while the room is covered. */
export function useTrustedPersonalChannel(
  roomId: string,
  isFocused: boolean,
): TrustedNoticeChannel | null {
  const runs = useFinancialRuns();
  const [trusted, setTrusted] = useState<TrustedNoticeChannel | null>(null);

  useEffect(() => {
    if (!isFocused || !roomId) return;
    async function detect() {
      const run = await runs.begin();
      if (!run.owner) return;
      const { code, data } = await getPersonalNoticeChannel(run.owner);
      if (!(await run.isCurrent())) return;
      const isNoticeRoom = code === 0 && data?.systemRoomId === roomId && Boolean(data.botUserId);
      setTrusted(isNoticeRoom ? { session: run.owner, channel: data } : null);
    }
    const look = () =>
      void detect().catch(() => {
        // Then it stays an ordinary room.
      });
    look();
    // The notices are read with the session that it was confirmed for.
    const unsubscribe = runs.subscribe((change) => change === 'renewed' && look());
    return () => {
      unsubscribe();
      runs.cancel();
      setTrusted(null);
    };
  }, [runs, roomId, isFocused]);

  return trusted;
}
