/*
 * Shapes ledger records as one viewer gets to see them. Posts, traces and favorites each have a
 * view of their own, built from shared small cards for people and targets; profileEntry and
 * timelineEntry pick the view by the entry's kind. The viewer is passed down through these views,
 * because remarks, friendship, ownership and hidden posts depend on who is looking.
 */
import type {
  LedgerFavorite,
  LedgerFavoriteActivity,
  LedgerPost,
  LedgerTarget,
  LedgerTimelineEntry,
  LedgerTrace,
  LedgerUserSummary,
} from '@/services/api/types';

import { display } from '../world/amounts';
import type { World } from '../world/createWorld';
import { areFriends, friendsOf } from '../world/friendships';
import { isFavoriteAvailable, type LedgerEntry, maySee, openCards } from '../world/ledger';
import type { Account, Favorite, Post, Trace } from '../world/records';
import { issuerOf } from '../world/tokens';
import { findHolding, ownerOfWallet } from '../world/wallets';
import { merchantFace } from './merchants';
import { remarkOf } from './people';

function userSummary(world: World, viewer: Account, userId: string): LedgerUserSummary {
  const { id, nickname, handle, avatarUrl } = world.accounts.get(userId)!;
  const remark = remarkOf(world, viewer, id) ?? undefined;
  return { id, nickname, username: handle, remark, avatarUrl };
}

export function statsOf(world: World, viewer: Account, person: Account) {
  // Holdings that have run down to 0 cents do not count. The number goes out only if openCards
  // lets the viewer see the person's traces; otherwise it is null, which differs from 0 kinds
  // held.
  const held = world.holdings.filter(({ wallet, cents }) => wallet === person.wallet && cents > 0);
  return {
    friendCount: friendsOf(world, person).length,
    postCount: world.posts.filter(
      (post) => post.userId === person.id && maySee(world, viewer, post),
    ).length,
    tokenTypeCount: openCards(world, viewer, person).trace ? held.length : null,
  };
}

/** How a merchant, a Token or a person looks as a small card. */
function faceOfTarget(world: World, kind: 'MERCHANT' | 'TOKEN' | 'PROFILE', id: string) {
  // At most one of the three is looked up, by kind, so the fallbacks below never mix two targets.
  // A target that does not exist ends up with empty strings instead of an error.
  const merchant = kind === 'MERCHANT' ? world.merchants.get(id) : undefined;
  const token = kind === 'TOKEN' ? world.tokens.get(id) : undefined;
  const person = kind === 'PROFILE' ? world.accounts.get(id) : undefined;
  return {
    title: merchant?.name ?? token?.name ?? person?.nickname ?? '',
    imageUrl: merchant?.logoUrl ?? token?.imageUrl ?? person?.avatarUrl ?? '',
    subtitle: merchant?.businessType ?? (token && issuerOf(world, token).name) ?? person?.bio ?? '',
  };
}

function entityFields(world: World, viewer: Account, entity: NonNullable<Post['entity']>) {
  const { title, imageUrl, subtitle } = faceOfTarget(world, entity.kind, entity.id);
  // Only a person who exists brings stats, counted for this viewer.
  const person = entity.kind === 'PROFILE' ? world.accounts.get(entity.id) : undefined;
  return {
    entityKind: entity.kind,
    entityId: entity.id,
    entityTitle: title,
    entityImageUrl: imageUrl,
    entitySubtitle: subtitle,
    ...(person && { entityStats: statsOf(world, viewer, person) }),
  };
}

export function ledgerPost(world: World, viewer: Account, post: Post): LedgerPost {
  // The nested parts are taken out so that only chosen fields of them go on, mostly under flat
  // names; every other field of the post is passed on as it is, including any added to the record
  // later.
  const { video, link, entity, ...shown } = post;
  return {
    ...shown,
    user: userSummary(world, viewer, post.userId),
    ...(video && {
      video: {
        status: video.status,
        playlistUrl: video.playlistUrl,
        thumbnailUrl: video.thumbnailUrl,
        durationSec: video.durationSec,
      },
      videoId: video.id,
      videoUrl: video.url,
      videoThumbUrl: video.thumbnailUrl,
      videoDurationSec: video.durationSec,
    }),
    ...(link && {
      linkUrl: link.url,
      linkTitle: link.title,
      linkDescription: link.description,
      linkImageUrl: link.imageUrl,
    }),
    ...(entity && entityFields(world, viewer, entity)),
    isMine: post.userId === viewer.id,
  };
}

function counterpartyOf(world: World, wallet: string | undefined): LedgerTrace['counterparty'] {
  const owner = wallet && ownerOfWallet(world, wallet);
  // A trace without another wallet, and a wallet without a known owner, both have no counterparty.
  if (!owner) return undefined;
  return owner.kind === 'user'
    ? { kind: 'user', name: owner.account.nickname }
    : { kind: 'merchant', name: owner.merchant.name };
}

export function ledgerTrace(world: World, viewer: Account, trace: Trace): LedgerTrace {
  const token = world.tokens.get(trace.tokenAddress)!;
  const issuer = issuerOf(world, token);
  const airdrop = world.airdrops.get(trace.airdropId ?? '');
  // Stays undefined without an airdrop. With 3 people in claimedBy and 10 claimed by others it is
  // 13, leaving 87 of a quota of 100, while a quota of 10 leaves 0 rather than -3. The check below
  // is against undefined because a count of 0 would fail a plain truth test and hide an airdrop
  // that nobody has claimed yet.
  const claimedCount = airdrop && airdrop.claimedBy.length + airdrop.claimedByOthers;
  return {
    id: trace.id,
    userId: trace.userId,
    user: userSummary(world, viewer, trace.userId),
    isFriend: areFriends(world, viewer, trace.userId),
    createdAt: trace.createdAt,
    type: trace.type,
    amount: trace.cents === null ? null : display(trace.cents, token.type),
    note: trace.note,
    visibility: trace.visibility,
    version: trace.version,
    title: trace.title,
    merchant: { name: issuer.name },
    counterparty: counterpartyOf(world, trace.otherWallet),
    token: {
      address: token.id,
      name: token.name,
      tokenType: token.type,
      imageUrl: token.imageUrl,
      coverImageUrl: token.imageUrl,
      contentImages: token.contentImages.slice(0, 9),
      expiryTime: token.expiryTime,
      linkable: issuer.active,
      issuer: merchantFace(issuer),
      viewerBalance: display(findHolding(world, viewer.wallet, token.id)?.cents ?? 0, token.type),
      logicalTokenId: token.logicalTokenId,
    },
    ...(airdrop &&
      claimedCount !== undefined && {
        airdrop: {
          taskId: airdrop.id,
          claimedCount,
          remainingCount: Math.max(0, airdrop.quota - claimedCount),
        },
      }),
  };
}

function targetOf(world: World, viewer: Account, { targetType, targetId }: Favorite): LedgerTarget {
  if (targetType !== 'POST') {
    return { id: targetId, ...faceOfTarget(world, targetType, targetId) };
  }
  const post = world.posts.get(targetId);
  // A post that the viewer may not see gives the same blank card as one that is gone.
  return post && maySee(world, viewer, post)
    ? ledgerPost(world, viewer, post)
    : { id: targetId, title: '', imageUrl: '', subtitle: '' };
}

/**
 * The target is filled in even for an unavailable favorite, so readers have to go by
 * `availability` and not by whether there is a target.
 */
export const ledgerFavorite = (
  world: World,
  viewer: Account,
  favorite: Favorite,
): LedgerFavorite => ({
  id: favorite.id,
  targetType: favorite.targetType,
  targetId: favorite.targetId,
  availability: isFavoriteAvailable(world, viewer, favorite) ? 'AVAILABLE' : 'UNAVAILABLE',
  target: targetOf(world, viewer, favorite),
  createdAt: favorite.createdAt,
});

export const favoriteActivity = (
  world: World,
  viewer: Account,
  favorite: Favorite,
): LedgerFavoriteActivity => ({
  id: favorite.id,
  createdAt: favorite.createdAt,
  favorite: {
    id: favorite.id,
    actor: userSummary(world, viewer, favorite.accountId),
    targetType: favorite.targetType,
    targetId: favorite.targetId,
    target: targetOf(world, viewer, favorite),
  },
});

/** As profiles list it: without a word about its kind. */
export function profileEntry(world: World, viewer: Account, entry: LedgerEntry) {
  if (entry.kind === 'post') return ledgerPost(world, viewer, entry.record);
  if (entry.kind === 'trace') return ledgerTrace(world, viewer, entry.record);
  return favoriteActivity(world, viewer, entry.record);
}

export function timelineEntry(
  world: World,
  viewer: Account,
  entry: LedgerEntry,
): LedgerTimelineEntry {
  // `entry.kind` is tested below rather than `kind`, since only that lets TypeScript tell which
  // type `entry.record` has.
  const { kind, id, createdAt } = entry;
  if (entry.kind === 'post') {
    return { kind, id, createdAt, post: ledgerPost(world, viewer, entry.record) };
  }
  if (entry.kind === 'trace') {
    // ledgerTrace leaves the distributionGroup out, so it is taken from the record and set beside
    // the trace.
    const { distributionGroup } = entry.record;
    const trace = ledgerTrace(world, viewer, entry.record);
    return { kind, id, createdAt, trace, distributionGroup };
  }
  // The id and the time already stand on the entry, so only the inner favorite is kept of the
  // activity.
  const { favorite } = favoriteActivity(world, viewer, entry.record);
  return { kind, id, createdAt, favorite };
}
