/*
 * Derives from a notice what the row shows and what a press opens. The functions keep no state and
 * get the translator as an argument, so they work outside a component too. Where several fields
 * could decide, the order of the checks does.
 */
import type { Translate } from '@/i18n';
import { routeAddress } from '@/platform/routes';
import type { ConsumerNotice } from '@/services/api/types';

/** Whether it tells of the wallet, and not of people, posts or tickets. */
export const isAboutWallet = ({ kind }: Pick<ConsumerNotice, 'kind'>) =>
  kind === 'ACTIVITY' || kind === 'TOKEN_EXPIRED';

export function personalNoticeTitle(
  {
    kind,
    businessAction,
    direction,
    tokenName: name = '',
  }: Pick<ConsumerNotice, 'kind' | 'businessAction' | 'direction' | 'tokenName'>,
  t: Translate,
): string {
  switch (kind) {
    case 'EVENT_TICKET_CANCELLED':
      return t('eventTickets.ticketCancelledNotice', { name });
    case 'EVENT_TICKET_INVITED':
      return t('eventTickets.inviteNotice', { name });
    case 'TOKEN_EXPIRED':
      return t('noticeCenter.expiry');
    case 'ACTIVITY':
      if (businessAction === 'TRANSFER') return t('noticeCenter.transfer');
      // Whatever isn't `OUT` counts as income, a missing direction included. Transfers have left
      // above, whichever way the money went.
      return t(direction === 'OUT' ? 'noticeCenter.expense' : 'noticeCenter.income');
    case 'FRIEND_REQUEST':
      return t('noticeCenter.friend');
    case 'LIKE':
      return t('noticeCenter.like');
    // Also catches a kind that this app doesn't know, which would otherwise have no title.
    default:
      return t('noticeCenter.comment');
  }
}

/** Whoever or whatever the notice comes from. */
export const noticeSender = ({ actor, merchant, tokenName }: ConsumerNotice): string =>
  actor?.nickname || actor?.username || merchant?.name || tokenName || 'tavrin';

/** The page of what a notice is about, unless that is the wallet. */
export function noticeTarget({ targetKind, targetId, actor }: ConsumerNotice): string {
  if (targetId && targetKind === 'EVENT_TICKET') {
    return routeAddress('/event-tickets', { ticketId: targetId });
  }
  if (targetId && targetKind === 'TICKET_SESSION') {
    return routeAddress('/event-tickets', { sessionId: targetId });
  }
  // Stands before the check for a missing `targetId`, because the actor's id is enough here.
  // Without an actor, a PROFILE with the target `p` goes on and opens the post `p`.
  if (actor && targetKind === 'PROFILE') return routeAddress('/user-profile', { id: actor.id });
  // Tickets and sessions without an id end here as well, as their checks above ask for one.
  if (!targetId) return routeAddress('/transaction-history');
  const entry = targetKind === 'FAVORITE' ? { favorite: targetId } : { post: targetId };
  return routeAddress('/ledger-post', { ...entry, comments: '1' });
}
