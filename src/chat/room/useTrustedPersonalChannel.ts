import { useLoaded } from '@/loading/useLoaded';
import type { NoticeChannel } from '@/services/api/types';
import { noticeChannelOf } from '@/services/notices/noticeChannel';

/**
 * The server's word that a room is the one where the notice bot tells of this account's wallet; null for
 * every other room. Once given, it counts until the server says otherwise: a card that turned into text
 * and back each time that the room comes to light would move the whole list.
 */
export function useTrustedPersonalChannel(roomId: string): NoticeChannel | null {
  const answer = useLoaded(
    async (session) => {
      const channel = await noticeChannelOf(session);
      return { channel: channel.systemRoomId === roomId ? channel : null };
    },
    [roomId],
    { isFinancial: true, onFocus: true },
  );
  return answer.phase === 'ready' ? answer.data.channel : null;
}
