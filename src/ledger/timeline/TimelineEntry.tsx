/*
 * Draws one entry of the timeline as a favourite, a post or a trace. TimelineEntry makes the
 * choice, and each of the three components fills the same EntryCard with a person, a menu and its
 * own content. Media are bound by the entry's key, and the menu hands the whole entry back through
 * onMenu, so nothing here holds state. Posts and favourites end with their interactions; a trace
 * has none.
 */
import { memo } from 'react';
import { View } from 'react-native';

import { type Translate, useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import type {
  LedgerDistributionGroup,
  LedgerPost,
  LedgerTimelineEntry,
  LedgerTrace,
} from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { EntryCard } from '../entries/EntryCard';
import { EntryPerson } from '../entries/EntryPerson';
import { type BindMedia, PostBody } from '../entries/PostBody';
import { useEntryTime } from '../entries/entryTime';
import { LedgerPostInteractions } from '../interactions/LedgerPostInteractions';
import { LedgerEntityCard } from '../posts/LedgerEntityCard';
import { entryKey } from '../records/entryKey';
import { nameInTimeline } from '../records/names';
import { favoriteEntity, isPostTarget } from '../records/postEntity';
import { LedgerTraceCard } from '../traces/LedgerTraceCard';

/**
 * Used both as the padding of the box and as the inset given to PostBody, so that the two cannot
 * drift apart.
 */
const BOX_PADDING = 12;

type Props = {
  entry: LedgerTimelineEntry;
  now: number;
  bindMedia: BindMedia;
  onMenu: (entry: LedgerTimelineEntry) => void;
};

/**
 * memo skips an entry while its four props keep their identity, so a bindMedia or onMenu made anew
 * on each render would draw all entries again.
 */
export const TimelineEntry = memo(function TimelineEntry(props: Props) {
  const { kind, post, trace } = props.entry;
  // The kind is tested first, so a favourite is drawn as one even if its entry also holds a post.
  // After that a post wins over a trace, and an entry with neither draws nothing.
  if (kind === 'favorite') return <FavoriteEntry {...props} />;
  if (post) return <PostEntry {...props} post={post} />;
  return trace ? <TraceEntry {...props} /> : null;
});

/**
 * post comes as a prop of its own because TimelineEntry has already found it present, which spares
 * a second test here.
 */
function PostEntry({ entry, post, now, bindMedia, onMenu }: Props & { post: LedgerPost }) {
  const { id } = post;
  return (
    <EntryCard
      testID={`tl-post-${id}`}
      head={
        <EntryPerson
          testID={`tl-author-${id}`}
          person={post.user}
          userId={post.userId}
          line={useEntryTime(post.createdAt, now)}
        />
      }
      menuTestID={`tl-more-${id}`}
      onMenu={() => onMenu(entry)}
    >
      <PostBody
        post={post}
        media={bindMedia(entryKey(entry))}
        testIDs={{
          text: `tl-caption-${id}`,
          singleImage: `tl-single-image-${id}`,
          imagePrefix: `tl-post-image-${id}`,
          media: `tl-media-${id}`,
          videoPrefix: `tl-post-video-${id}`,
          link: `tl-post-link-${id}`,
          entity: `tl-post-entity-${id}`,
        }}
      />
      <LedgerPostInteractions postId={id} />
    </EntryCard>
  );
}

/** Who did something with one Token, as far as they and its issuer are named. */
function groupLine(t: Translate, group: LedgerDistributionGroup, trace: LedgerTrace) {
  // An empty list joins to an empty text, so it falls back to the trace's user just as a missing
  // list does.
  const names = group.names?.join(', ') || nameInTimeline(trace.user);
  // The group's own issuer comes first, then the Token's, then the merchant's name; an empty text
  // is passed over like a missing one.
  const issuer = group.issuer || trace.token?.issuer?.name || trace.merchant?.name;
  // With ??, a count of 0 given by the group stands. Without a count, two names give 2, and a
  // missing list gives 1 for the single user named instead.
  const count = group.count ?? group.names?.length ?? 1;
  // The full sentence needs an issuer; without one the names stand alone and the count is dropped.
  return issuer ? t('ledger.distributionGroup', { names, count, issuer }) : names;
}

function TraceEntry({ entry, now, onMenu }: Props) {
  const { t } = useTranslation();
  // Holds because TimelineEntry renders this component only for an entry with a trace; any other
  // caller would have to check first.
  const trace = entry.trace!;
  // A group changes three things below: its line replaces the time under the name, the trace's
  // note is left out, and the card hides the amount and gets the group's activities.
  const group = entry.distributionGroup;
  // Worked out even when a group's line replaces it, because a hook may not be called on some
  // renders only.
  const time = useEntryTime(trace.createdAt, now);
  return (
    <EntryCard
      testID={`tl-trace-${trace.id}`}
      head={
        <EntryPerson
          person={trace.user}
          userId={trace.userId}
          line={group ? groupLine(t, group, trace) : time}
        />
      }
      menuTestID={`tl-more-${trace.id}`}
      onMenu={() => onMenu(entry)}
    >
      {!group && trace.note ? <AppText preset="body">{trace.note}</AppText> : null}
      <LedgerTraceCard trace={trace} hideAmount={Boolean(group)} activities={group?.activities} />
    </EntryCard>
  );
}

function FavoriteEntry({ entry, now, bindMedia, onMenu }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Stands before the return for a missing target, since hooks have to run on each render. The
  // time goes to the end of the head, as the line under the name is taken by the fixed label.
  const time = useEntryTime(entry.createdAt, now);
  const { id, favorite } = entry;
  // A favourite whose target is missing has nothing to show, so the whole entry is left out, its
  // menu included.
  if (!favorite?.target) return null;
  // Three ids are in play: the entry's own names the card, target.id names the saved post's text
  // and media, and favorite.id with the kind FAVORITE carries the interactions. Reactions
  // therefore go to the act of saving, not to the saved post.
  const { actor, targetType, target } = favorite;
  const prefix = `tl-favorite-post-${id}`;
  return (
    <EntryCard
      testID={`tl-favorite-${id}`}
      head={
        <EntryPerson
          person={actor}
          userId={actor?.id}
          avatarSize={36}
          line={t('ledger.favoriteActivity')}
          time={time}
        />
      }
      menuTestID={`tl-more-favorite-${id}`}
      onMenu={() => onMenu(entry)}
    >
      {isPostTarget(targetType, target) ? (
        <View testID={prefix} style={styles.box}>
          <AppText preset="footnote" style={styles.source}>
            {labelled(t('ledger.favoriteOriginalAuthor'), nameInTimeline(target.user))}
          </AppText>
          <PostBody
            post={target}
            media={bindMedia(entryKey(entry))}
            inset={BOX_PADDING}
            testIDs={{
              text: `tl-caption-${target.id}`,
              singleImage: `${prefix}-single-image`,
              imagePrefix: `${prefix}-image`,
              media: `tl-media-${target.id}`,
              videoPrefix: `${prefix}-video`,
              link: `${prefix}-link`,
              entity: `${prefix}-entity`,
            }}
          />
        </View>
      ) : (
        <LedgerEntityCard
          testID={`tl-favorite-entity-${id}`}
          entity={favoriteEntity(targetType, target)}
        />
      )}
      <LedgerPostInteractions postId={favorite.id} targetKind="FAVORITE" />
    </EntryCard>
  );
}

/**
 * The box sets a saved post apart from the favourite around it; a saved entity is drawn without
 * it.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  box: {
    padding: BOX_PADDING,
    gap: spacing.md,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  source: { color: colors.textMuted },
}));
