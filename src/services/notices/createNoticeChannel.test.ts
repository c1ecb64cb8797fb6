/*
 * Checks with a mocked `ask` that only a complete answer is remembered, and only for the account
 * it was given to.
 */
import type { FinancialSession } from '@/session/types';

import { createNoticeChannel } from './createNoticeChannel';

test('the notice room is asked for once for each account, until somebody has named it', async () => {
  const channel = { systemRoomId: '!notices', botUserId: '@bot' };
  const ask = jest.fn(async () => ({ code: 0, message: '', data: channel }));
  const noticeChannelOf = createNoticeChannel(ask);
  const session = (userId: string) =>
    ({ userId, environment: { revision: 1 } }) as FinancialSession;

  // The first two lookups use up these prepared answers and leave nothing remembered. The third
  // succeeds and the fourth needs no request, which makes three calls for ada.
  ask.mockRejectedValueOnce(new Error('offline'));
  ask.mockResolvedValueOnce({ code: 0, message: '', data: { ...channel, botUserId: '' } });
  await expect(noticeChannelOf(session('ada'))).rejects.toThrow('offline');
  await expect(noticeChannelOf(session('ada'))).rejects.toThrow();
  expect(await noticeChannelOf(session('ada'))).toEqual(channel);
  expect(await noticeChannelOf(session('ada'))).toEqual(channel);
  expect(ask).toHaveBeenCalledTimes(3);
  await noticeChannelOf(session('ben'));
  expect(ask).toHaveBeenCalledTimes(4);
});
