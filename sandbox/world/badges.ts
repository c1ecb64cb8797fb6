/*
 * Counts what is unread for an account in notices, dropbox and chat, and adds it up.
 */
import type { BadgeSummary } from '@/services/api/types';

import type { World } from './createWorld';
import type { Account, Notice } from './records';

export const isUnreadNotice = (account: Account) => (notice: Notice) =>
  notice.accountId === account.id && !notice.readAt;

export function badgesOf(world: World, account: Account): BadgeSummary {
  const notices = world.notices.filter(isUnreadNotice(account)).length;
  const dropbox = world.dropboxRows.filter(
    ({ accountId, claimStatus, createdAt }) =>
      accountId === account.id &&
      claimStatus === 'UNCLAIMED' &&
      createdAt > (account.dropboxReadThrough ?? ''),
  ).length;
  // A count stored on the account wins, even when it is 0; the rooms are asked when it is absent.
  const chat = account.chatUnread ?? world.rooms.unreadCountOf(account);
  return { total: notices + dropbox + chat, notices, chat, dropbox };
}
