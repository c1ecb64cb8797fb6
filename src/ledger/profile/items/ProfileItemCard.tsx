/*
 * Draws one entry of a profile page, choosing the card by the item's kind. Whose page it is, the
 * clock and the media binding go down unchanged to whichever card is chosen. A saved post that is
 * still there is drawn by the same `PostCard` as a written one; other saved things get an entity
 * card, and a saved thing that is gone gets a bare label. Likes and comments are attached from
 * outside `PostCard`, because they belong to the post in one case and to the act of saving it in
 * another.
 */
import { memo, type ReactNode } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type {
  LedgerFavorite,
  LedgerPost,
  LedgerTrace,
  LedgerUserProfile,
} from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { CARD_PADDING, EntryCard } from '../../entries/EntryCard';
import { EntryPerson } from '../../entries/EntryPerson';
import { type BindMedia, PostBody } from '../../entries/PostBody';
import { useEntryTime } from '../../entries/entryTime';
import { LedgerPostInteractions } from '../../interactions/LedgerPostInteractions';
import { LedgerEntityCard } from '../../posts/LedgerEntityCard';
import { favoriteEntity, isPostTarget } from '../../records/postEntity';
import { LedgerTraceCard } from '../../traces/LedgerTraceCard';
import {
  type ProfileItem,
  profileItemKey,
  savedTarget,
  type SavingActivity,
} from './readProfileItem';

const AVATAR_SIZE = 24;

type Shared = {
  /** Whose page it is. */
  profile: LedgerUserProfile;
  /**
   * The moment that the cards' times are worked out against; a new value renders every card again
   * despite `memo`.
   */
  now: number;
  bindMedia: BindMedia;
};

type Props = Shared & {
  item: ProfileItem;
  onMenu: (item: ProfileItem) => void;
};

/**
 * `memo` compares props by identity, so it spares work only while the parent passes the same
 * `item`, `onMenu` and `bindMedia`. A changed item must therefore be a new object, or the card
 * keeps its old look.
 */
export const ProfileItemCard = memo(function ProfileItemCard({ item, onMenu, ...shared }: Props) {
  const isOwnPage = shared.profile.relation === 'self';
  // Holds the kind as well as the id: a post and a favourite that both have id 7 give `post:7` and
  // `favorite:7`, and their media stay apart.
  const mediaKey = profileItemKey(item);
  const menu = { menuTestID: `profile-item-more-${item.record.id}`, onMenu: () => onMenu(item) };

  switch (item.kind) {
    case 'post':
      return (
        <PostCard {...shared} {...menu} post={item.record} mediaKey={mediaKey}>
          <LedgerPostInteractions postId={item.record.id} />
        </PostCard>
      );
    case 'trace':
      // On another person's page this spreads `false`, which adds no props, so the trace has no
      // menu. Posts get theirs on every page, since other people's posts can be saved from it.
      return <TraceCard {...shared} {...(isOwnPage && menu)} trace={item.record} />;
    case 'favorite-activity':
      // Gets no menu props, on one's own page either.
      return <ActivityCard {...shared} activity={item.record} mediaKey={mediaKey} />;
    case 'favorite': {
      const { id, targetType } = item.record;
      const target = savedTarget(item.record);
      // Catches two cases: `savedTarget` gives null for what is gone, and a target that is there
      // may be something other than a post. `FavoriteCard` tells them apart again.
      if (!target || !isPostTarget(targetType, target)) {
        return <FavoriteCard {...shared} {...(isOwnPage && menu)} favorite={item.record} />;
      }
      return (
        <PostCard {...shared} {...menu} post={target} mediaKey={mediaKey}>
          <LedgerPostInteractions postId={id} targetKind="FAVORITE" />
        </PostCard>
      );
    }
  }
});

/** Stands at the head of what nobody needs to be named for. */
const HeadLabel = ({ text }: { text: string }) => (
  <AppText preset="footnote" style={useStyles().label}>
    {text}
  </AppText>
);

type Menu = { menuTestID?: string; onMenu?: () => void };

type PostCardProps = Shared &
  Menu & {
    post: LedgerPost;
    mediaKey: string;
    /** What a box around the card takes on either side. */
    inset?: number;
    /** The likes and comments. */
    children?: ReactNode;
  };

/**
 * `card` gathers the optional menu props and the children. Without `onMenu`, as inside
 * `ActivityCard`, the head has no menu to open.
 */
function PostCard({ profile, now, bindMedia, post, mediaKey, inset, ...card }: PostCardProps) {
  const { t } = useTranslation();
  const { id, user, entityKind, entityId } = post;
  // With an author the time goes into the person's line, and without one to the card itself, so it
  // appears once.
  const time = useEntryTime(post.createdAt, now);
  // The page knows itself better than the post, which remembers the numbers of its day.
  const isAboutThisPage = entityKind === 'PROFILE' && entityId === profile.id;
  return (
    <EntryCard
      testID={`post-${id}`}
      head={
        user ? (
          <EntryPerson
            testID={`post-author-${id}`}
            person={user}
            userId={user.id}
            avatarSize={AVATAR_SIZE}
            time={time}
          />
        ) : (
          <HeadLabel text={t('ledger.postLabel')} />
        )
      }
      time={user ? undefined : time}
      menuTestID={card.menuTestID}
      onMenu={card.onMenu}
    >
      <PostBody
        post={isAboutThisPage ? { ...post, entityStats: profile.stats } : post}
        media={bindMedia(mediaKey)}
        inset={inset}
        testIDs={{
          singleImage: `post-single-image-${id}`,
          imagePrefix: `post-image-${id}`,
          videoPrefix: `post-video-${id}`,
          link: `post-link-${id}`,
          entity: `post-entity-${id}`,
        }}
      />
      {card.children}
    </EntryCard>
  );
}

function TraceCard({ trace, now, ...menu }: Shared & Menu & { trace: LedgerTrace }) {
  const { t } = useTranslation();
  return (
    <EntryCard
      testID={`trace-${trace.id}`}
      head={<HeadLabel text={t('ledger.traceLabel')} />}
      time={useEntryTime(trace.createdAt, now)}
      menuTestID={menu.menuTestID}
      onMenu={menu.onMenu}
    >
      {trace.note ? <AppText preset="body">{trace.note}</AppText> : null}
      <LedgerTraceCard trace={trace} showHolding />
    </EntryCard>
  );
}

/** What somebody saved, unless it is a post; or that it is gone. */
function FavoriteCard({ favorite, now, ...menu }: Shared & Menu & { favorite: LedgerFavorite }) {
  const { t } = useTranslation();
  const { id, targetType, createdAt } = favorite;
  // Worked out even for a favourite that is gone, where it isn't shown: hooks have to run in the
  // same order at every render.
  const time = useEntryTime(createdAt, now);
  // Null turns the card into a notice: another label and test id, no time, no entity and no likes
  // or comments. The menu stays, so its owner can still remove the entry.
  const target = savedTarget(favorite);
  return (
    <EntryCard
      testID={target ? `favorite-entity-${id}` : `favorite-unavailable-${id}`}
      head={
        <HeadLabel text={t(target ? 'ledger.entityFavoriteLabel' : 'ledger.favoriteUnavailable')} />
      }
      time={target ? time : undefined}
      menuTestID={menu.menuTestID}
      onMenu={menu.onMenu}
    >
      {target && (
        <>
          <LedgerEntityCard
            testID={`favorite-entity-card-${id}`}
            entity={favoriteEntity(targetType, target)}
          />
          <LedgerPostInteractions postId={id} targetKind="FAVORITE" />
        </>
      )}
    </EntryCard>
  );
}

type ActivityProps = Shared & { activity: SavingActivity; mediaKey: string };

function ActivityCard({ activity, mediaKey, ...shared }: ActivityProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { id, createdAt, favorite } = activity;
  // `target` is read directly here, without the check of availability that `savedTarget` makes for
  // a favourite.
  const { actor, targetType, target } = favorite;
  const time = useEntryTime(createdAt, shared.now);
  // Has to stay below the hooks, because returning before them would change their number between
  // renders.
  if (!target) return null;
  return (
    <EntryCard
      testID={`feed-favorite-${id}`}
      head={
        <EntryPerson
          person={actor}
          userId={actor?.id}
          avatarSize={AVATAR_SIZE}
          line={t('ledger.favoriteActivity')}
          time={time}
        />
      }
    >
      {isPostTarget(targetType, target) ? (
        <View testID={`feed-favorite-post-${id}`} style={styles.box}>
          <PostCard {...shared} post={target} mediaKey={mediaKey} inset={CARD_PADDING} />
        </View>
      ) : (
        <LedgerEntityCard
          testID={`feed-favorite-entity-${id}`}
          entity={favoriteEntity(targetType, target)}
        />
      )}
      <LedgerPostInteractions postId={favorite.id} targetKind="FAVORITE" />
    </EntryCard>
  );
}

const useStyles = themedStyles(({ colors, radius }) => ({
  label: { color: colors.textMuted },
  box: { borderRadius: radius.lg, backgroundColor: colors.surface },
}));
