/*
 * Handles likes and comments on posts and on saved favourites, and the saving of favourites
 * itself. reactionsTo builds one set of routes for a path and a finder; the finder checks that the
 * caller may see the thing and reduces it to a Subject, which the handlers then use without
 * knowing its kind. Likes and comments of both kinds lie in the same two collections and are told
 * apart by subjectId alone, so ids of posts and favourites must not coincide.
 */
import { refuse } from '../http/refuse';
import { favoriteActivity } from '../views/ledger';
import { newId } from '../world/ids';
import { isFavoriteAvailable, openCards, tellOwner } from '../world/ledger';
import { accountByReference } from '../world/people';
import type { Comment, Favorite } from '../world/records';
import { type Call, forAccounts } from './call';
import { text } from './fields';
import { findPost } from './ledger';
import { cursorOf } from './lists';

/**
 * The common shape of what can be liked or commented on; tellOwner receives it together with the
 * kind of reaction.
 */
type Subject = { kind: 'POST' | 'FAVORITE'; id: string; ownerId: string };
/**
 * A finder refuses instead of returning nothing, so handlers use its result unchecked.
 */
type FindSubject = (call: Call, id: string) => Subject;

const findPostSubject: FindSubject = (call, postId) => {
  const { id, userId: ownerId } = findPost(call, postId);
  return { kind: 'POST', id, ownerId };
};

/**
 * A favourite that is unknown, has lost its owner, lies behind a closed tab or is unavailable gets
 * the same 404, so the answer doesn't reveal which it was.
 */
function findActivity({ world, account }: Call, id: string): Favorite {
  // The id is looked up in lower case, which requires the stored ids to be in lower case too.
  const favorite = world.favorites.get(id.toLowerCase());
  const owner = favorite && world.accounts.get(favorite.accountId);
  const isShown =
    favorite &&
    owner &&
    openCards(world, account, owner).favorite &&
    isFavoriteAvailable(world, account, favorite);
  return isShown ? favorite : refuse(404, 'Activity not found');
}

const findFavorite: FindSubject = (call, id) => {
  const favorite = findActivity(call, id);
  return { kind: 'FAVORITE', id: favorite.id, ownerId: favorite.accountId };
};

function commentView({ world, account }: Call, { id, userId, text: words }: Comment) {
  // Relies on the author's account still existing for as long as the comment does.
  const { nickname, handle } = world.accounts.get(userId)!;
  return {
    id,
    user: { id: userId, nickname, username: handle },
    text: words,
    isMine: userId === account.id,
  };
}

function commentsPage(call: Call, subject: Subject) {
  // cursorOf cuts this list but doesn't sort it, so the store has to hand comments back oldest
  // first. New ones then join at the end, where a reader who follows the cursor reaches them.
  const comments = call.world.comments.filter(({ subjectId }) => subjectId === subject.id);
  return cursorOf(comments, call.query, (comment) => commentView(call, comment), {
    order: 'oldest',
  });
}

/** Likes and comments work alike on posts and on what people saved as favourites. */
const reactionsTo = (path: string, find: FindSubject) =>
  forAccounts({
    [`GET ${path}/:id/interactions`]: (call, id) => {
      const { world, account } = call;
      const subject = find(call, id);
      const likes = world.likes.filter(({ subjectId }) => subjectId === subject.id);
      // The counts cover the whole subject while comments holds a single page: with 45 comments,
      // commentsCount is 45 and the first page has 20.
      return {
        likedByMe: likes.some(({ userId }) => userId === account.id),
        likesCount: likes.length,
        commentsCount: world.comments.filter(({ subjectId }) => subjectId === subject.id).length,
        comments: commentsPage(call, subject),
      };
    },

    [`PUT ${path}/:id/like`]: (call, id) => {
      const { world, account } = call;
      const subject = find(call, id);
      // The id is made of subject and person, so one person can hold no more than one like on a
      // subject.
      const likeId = `${subject.id}:${account.id}`;
      // Repeating the request changes nothing and, above all, doesn't tell the owner a second
      // time.
      if (world.likes.get(likeId)) return;
      world.likes.put({ id: likeId, subjectId: subject.id, userId: account.id });
      tellOwner(world, account, subject, 'LIKE');
    },
    [`DELETE ${path}/:id/like`]: (call, id) => {
      // The finder runs here as well, so a like can't be withdrawn from something the caller may
      // no longer see. The id must be put together as in the PUT route.
      call.world.likes.remove(`${find(call, id).id}:${call.account.id}`);
    },

    [`GET ${path}/:id/comments`]: (call, id) => commentsPage(call, find(call, id)),
    [`POST ${path}/:id/comments`]: (call, id) => {
      const { world, account, body } = call;
      const subject = find(call, id);
      const words = text(body, 'text').trim();
      // Measured after trimming, so spaces around the text don't count towards the 500.
      if (words.length > 500) refuse(400, 'A comment may have 500 characters');
      const comment = world.comments.put({
        id: newId(),
        subjectId: subject.id,
        userId: account.id,
        text: words,
        createdAt: world.clock.isoNow(),
      });
      tellOwner(world, account, subject, 'COMMENT');
      return commentView(call, comment);
    },
    [`DELETE ${path}/:id/comments/:commentId`]: (call, id, commentId) => {
      const { world, account } = call;
      const comment = world.comments.get(commentId);
      // A missing comment yields undefined here and fails the comparison just as a comment on
      // another subject does. The finder runs in either case, so a hidden subject is refused
      // first.
      if (comment?.subjectId !== find(call, id).id) return refuse(404, 'Comment not found');
      // Authorship is what counts: the owner of the post or favourite can't remove other people's
      // comments.
      if (comment.userId !== account.id) refuse(403, 'This comment is somebody else’s');
      world.comments.remove(commentId);
    },
  });

const TARGET_TYPES = ['POST', 'MERCHANT', 'TOKEN', 'PROFILE'] as const;

/** The caller's favourite for a target, saved or not, under the target's proper id. */
function favoriteFor({ world, account }: Call, type: string, reference: string) {
  // Taking the value from the list, not from the path, gives it the narrow type that a favourite
  // needs. Case matters: 'post' is refused.
  const targetType =
    TARGET_TYPES.find((one) => one === type) ?? refuse(404, 'Unknown kind of favourite');
  // A profile may be named by another reference, which is turned into the account's id so that one
  // person isn't saved twice under two names. Other targets, and profiles that aren't found, go by
  // the lower-cased reference.
  const targetId =
    (targetType === 'PROFILE' && accountByReference(world, reference)?.id) ||
    reference.toLowerCase();
  // Only a draft: nothing is stored until the PUT route does so. It is built in full because
  // isFavoriteAvailable takes a whole favourite.
  const favorite = {
    id: newId(),
    accountId: account.id,
    targetType,
    targetId,
    createdAt: world.clock.isoNow(),
  };
  // The draft has a fresh id, so an earlier favourite can be recognised only by its owner, type
  // and target.
  const saved = world.favorites.find(
    (one) =>
      one.accountId === account.id && one.targetType === targetType && one.targetId === targetId,
  );
  return { favorite, saved };
}

const favorites = forAccounts({
  'GET /ledger/favorite-activities/:id': (call, id) =>
    favoriteActivity(call.world, call.account, findActivity(call, id)),

  'GET /ledger/favorites/:targetType/:targetId': (call, type, id) => ({
    favorited: favoriteFor(call, type, id).saved !== undefined,
  }),
  'PUT /ledger/favorites/:targetType/:targetId': (call, type, id) => {
    const { world, account } = call;
    const { favorite, saved } = favoriteFor(call, type, id);
    // Checked even when the favourite exists already, so saving again is refused once the target
    // has become unavailable.
    if (!isFavoriteAvailable(world, account, favorite))
      refuse(404, 'Nothing to save under this id');
    // An existing favourite keeps its id and date, and with them its likes, comments and place in
    // the list.
    if (!saved) world.favorites.put(favorite);
    return { favorited: true };
  },
  'DELETE /ledger/favorites/:targetType/:targetId': (call, type, id) => {
    const { saved } = favoriteFor(call, type, id);
    // Availability isn't asked here, so people can still drop a favourite whose target has gone.
    // Removing what was not saved gives the same answer.
    if (saved) call.world.favorites.remove(saved.id);
    return { favorited: false };
  },
});

export const ledgerReactions = {
  ...reactionsTo('/ledger/posts', findPostSubject),
  ...reactionsTo('/ledger/favorite-activities', findFavorite),
  ...favorites,
};
