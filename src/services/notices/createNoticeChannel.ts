import { answered } from '@/services/api/answered';
import type { Caller } from '@/services/api/caller';
import type { ApiEnvelope, NoticeChannel } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

/** Where the notice bot tells of an account's wallet. It stays the same for as long as there is one. */
export function createNoticeChannel(ask: (caller: Caller) => Promise<ApiEnvelope<NoticeChannel>>) {
  let known: { owner: string; channel: NoticeChannel } | undefined;

  return async function noticeChannelOf(session: FinancialSession): Promise<NoticeChannel> {
    const owner = `${session.userId} ${session.environment.revision}`;
    if (known?.owner === owner) return known.channel;
    const channel = await answered(ask(session));
    if (!channel.systemRoomId || !channel.botUserId) {
      throw new Error('The server names no notice room.');
    }
    known = { owner, channel };
    return channel;
  };
}
