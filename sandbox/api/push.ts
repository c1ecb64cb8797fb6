/*
 * Keeps track of an account's push devices and of what it has read, which the badge counts draw
 * on. The app reports its own unread chat count, while the read calls mark the dropbox and flyers.
 */
import { badgesOf, isUnreadNotice } from '../world/badges';
import { forAccounts } from './call';
import { text } from './fields';
import { refuse } from '../http/refuse';

export const push = forAccounts({
  'POST /push/register': ({ world, account, body }) => {
    world.pushDevices.put({
      id: text(body, 'fcmToken'),
      accountId: account.id,
      locale: text(body, 'locale'),
      appBundle: text(body, 'appBundle'),
    });
  },

  'DELETE /push/register': ({ world, account, body }) => {
    const fcmToken = text(body, 'fcmToken');
    // A token now registered to another account is left alone, so a late sign-out cannot silence
    // the new owner.
    if (world.pushDevices.get(fcmToken)?.accountId === account.id) {
      world.pushDevices.remove(fcmToken);
    }
  },

  'GET /push/badge': ({ world, account }) => badgesOf(world, account),

  'POST /push/badge': ({ world, account, body }) => {
    const { chatUnread } = body;
    // Zero is allowed, but a numeric text such as "3" is refused, since isSafeInteger accepts
    // numbers only.
    if (!Number.isSafeInteger(chatUnread) || Number(chatUnread) < 0) {
      refuse(400, 'chatUnread must be a whole number');
    }
    account.chatUnread = Number(chatUnread);
    return badgesOf(world, account);
  },

  'POST /push/dropbox/read': ({ account, body }) => {
    const through = text(body, 'through');
    // The mark only moves forward, so a late call cannot make read items unread. The values are
    // compared as text, which needs one sortable format throughout.
    if (!account.dropboxReadThrough || through > account.dropboxReadThrough) {
      account.dropboxReadThrough = through;
    }
  },

  'POST /push/flyer/read': ({ world, account, body }) => {
    const tokenAddress = text(body, 'tokenAddress').toLowerCase();
    for (const notice of world.notices.filter(isUnreadNotice(account))) {
      // The sent address was put in lower case, so this match relies on notices storing theirs
      // that way.
      if (notice.tokenAddress === tokenAddress) notice.readAt = world.clock.isoNow();
    }
  },
});
