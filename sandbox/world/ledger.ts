/*
 * What a viewer may see is worked out afresh on each call from friendships and settings. maySee
 * judges a single record by its visibility, openCards judges whole kinds of records by the owner's
 * ledgerSettings, and entriesOf applies both to gather the entries of several people. tellOwner
 * runs the other way: it carries a like or comment back to the owner as a notice, a bot message
 * and a push.
 */
import type { PostVisibility } from '@/services/api/types';

import type { World } from './createWorld';
import { areFriends } from './friendships';
import { addNotice } from './notices';
import type { Account, Favorite, Post, Trace } from './records';
import { NOTICE_BOT, noticeRoomOf } from './rooms';
import { sendPush } from './sendPush';

// Who may see what of people's ledgers.

export const maySee = (
  world: World,
  viewer: Account,
  { userId, visibility }: { userId: string; visibility: PostVisibility },
) =>
  userId === viewer.id ||
  visibility === 'PUBLIC' ||
  (visibility === 'FRIENDS' && areFriends(world, viewer, userId));

/** The parts of a profile that its owner shows to the viewer. */
export function openCards(world: World, viewer: Account, owner: Account) {
  // An audience other than ALL or FRIENDS leaves the card open to its owner alone.
  const isOpen = (card: 'traceCard' | 'favoriteCard') => {
    const audience = owner.ledgerSettings[card];
    return (
      owner === viewer ||
      audience === 'ALL' ||
      (audience === 'FRIENDS' && areFriends(world, viewer, owner.id))
    );
  };
  // feed is always open because posts are judged one by one through maySee.
  return { feed: true, trace: isOpen('traceCard'), favorite: isOpen('favoriteCard') };
}

export function isFavoriteAvailable(world: World, viewer: Account, favorite: Favorite) {
  const { targetType, targetId } = favorite;
  const post = world.posts.get(targetId);
  // The post is judged for the viewer, not for the person who saved it: a FRIENDS post drops out
  // for a viewer who is no friend of its author.
  if (targetType === 'POST') return post !== undefined && maySee(world, viewer, post);
  if (targetType === 'MERCHANT') return world.merchants.get(targetId) !== undefined;
  if (targetType === 'TOKEN') return world.tokens.get(targetId) !== undefined;
  // Other targets are looked up as accounts. A missing one yields undefined, which is not false,
  // so it counts as unavailable just like a closed one.
  return world.accounts.get(targetId)?.closed === false;
}

export type LedgerEntry = { id: string; createdAt: string } & (
  | { kind: 'post'; record: Post }
  | { kind: 'trace'; record: Trace }
  | { kind: 'favorite'; record: Favorite }
);

/** Everything of these people that the viewer may see. */
export function entriesOf(world: World, viewer: Account, owners: Account[]): LedgerEntry[] {
  // The map also serves as the list of owners: records of people who aren't in it find no entry
  // and drop out.
  const cards = new Map(owners.map((owner) => [owner.id, openCards(world, viewer, owner)]));
  const asEntry = <Kind extends LedgerEntry['kind'], T extends { id: string; createdAt: string }>(
    kind: Kind,
    record: T,
  ) => ({ kind, record, id: record.id, createdAt: record.createdAt });

  // Entries come grouped as posts, traces and favourites, not by date, so a caller that needs one
  // timeline has to sort them. A trace must pass both its owner's card setting and its own
  // visibility.
  return [
    ...world.posts
      .filter((post) => cards.has(post.userId) && maySee(world, viewer, post))
      .map((post) => asEntry('post', post)),
    ...world.traces
      .filter((trace) => cards.get(trace.userId)?.trace === true && maySee(world, viewer, trace))
      .map((trace) => asEntry('trace', trace)),
    ...world.favorites
      .filter(
        (favorite) =>
          cards.get(favorite.accountId)?.favorite === true &&
          isFavoriteAvailable(world, viewer, favorite),
      )
      .map((favorite) => asEntry('favorite', favorite)),
  ];
}

/** Tells somebody that their post or favourite was liked or commented on. */
export function tellOwner(
  world: World,
  actor: Account,
  subject: { kind: 'POST' | 'FAVORITE'; id: string; ownerId: string },
  event: 'LIKE' | 'COMMENT',
) {
  if (subject.ownerId === actor.id) return;
  // The bot message takes over the notice's createdAt, so both show the same time.
  const { createdAt } = addNotice(world, subject.ownerId, {
    kind: event,
    actorId: actor.id,
    targetKind: subject.kind,
    targetId: subject.id,
  });
  const isLike = event === 'LIKE';
  const thing = subject.kind === 'POST' ? 'post' : 'favorite';
  const body = `${actor.nickname} ${isLike ? 'liked' : 'commented on'} your ${thing}`;
  const message = {
    msgtype: 'm.text',
    body,
    'com.pexor.system': {
      template: isLike ? 'LEDGER_POST_LIKED' : 'LEDGER_POST_COMMENTED',
      params: {
        nickname: actor.nickname,
        [subject.kind === 'POST' ? 'postId' : 'favoriteId']: subject.id,
      },
    },
  };
  world.rooms.postRoomMessage(noticeRoomOf(subject.ownerId), NOTICE_BOT, message, createdAt);
  sendPush(world, subject.ownerId, {
    data: { deepLink: '/personal-notices' },
    notification: { title: 'tavrin', body },
  });
}
