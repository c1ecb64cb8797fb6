/*
 * Shows like and comment counts below a post and, once opened, the comments with a field to add
 * one. The state lives in an Interactions object from the provider's memory, not in the component,
 * so a row that scrolls away and returns finds its counts and half-typed text again. Mounting or a
 * new edition queues a read; taps call the object directly, and its store then makes the block
 * render again.
 */
import { useEffect, useSyncExternalStore } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { LedgerTargetKind } from '@/services/api/ledgerReactions';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import { pressedState } from '@/ui/selectedState';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { useDialog } from '@/ui/useDialog';

import { CommentField } from './CommentField';
import { CommentList } from './CommentList';
import type { Interactions } from './createInteractions';
import { createLatestFirst } from './createLatestFirst';
import { useInteractionsMemory } from './InteractionsProvider';

type Props = {
  /** Of the post, or of the favourite. */
  postId: string;
  targetKind?: LedgerTargetKind;
  initiallyOpen?: boolean;
};

/** The likes and comments below a post, in an `InteractionsProvider`. */
export function LedgerPostInteractions({
  postId,
  targetKind = 'POST',
  initiallyOpen = false,
}: Props) {
  const { interactionsOf, edition } = useInteractionsMemory();
  // The same kind, id and initiallyOpen give back the same object, so this may run on each render.
  // Another initiallyOpen gives a separate object with its own state, not an opened version of the
  // first.
  const interactions = interactionsOf({ id: postId, kind: targetKind, isOpen: initiallyOpen });
  return <Block postId={postId} interactions={interactions} edition={edition} />;
}

/** Every post that passes asks. What people wait for, like the next page, must not queue behind that. */
const inTurn = createLatestFirst(2);

type BlockProps = { postId: string; interactions: Interactions; edition: number };

function Block({ postId, interactions, edition }: BlockProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { show, dialogProps } = useDialog();
  // The object outlives the render, so subscribe keeps its identity and React doesn't subscribe
  // anew each time.
  const state = useSyncExternalStore(interactions.subscribe, interactions.getSnapshot);
  const { data, written, hasFailed, isBusy, isLoadingMore, isOpen, input } = state;

  // By the time its turn comes, a waiting row may have scrolled away or moved to another edition.
  // The flag then lets its work end at once without a request, freeing the place for a row in
  // view. A read that has begun isn't stopped: its answer still lands in the memory. Failures
  // don't reject here, they become hasFailed.
  useEffect(() => {
    let isShown = true;
    void inTurn(async () => {
      if (isShown) await interactions.follow(edition);
    });
    return () => {
      isShown = false;
    };
  }, [interactions, edition]);

  // The request goes out from the dialog's delete button alone; cancelling leaves the comment as
  // it is.
  function confirmRemoveComment(commentId: string) {
    const remove = () => interactions.removeComment(commentId);
    show(
      t('ledgerInteractions.deleteCommentConfirmTitle'),
      t('ledgerInteractions.deleteCommentConfirmMessage'),
      [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.delete'), style: 'destructive', onPress: remove },
      ],
    );
  }

  // Until data is there the counts show '·' and can't be pressed, while a count of 0 shows as 0. A
  // failure clears data and closes the comments, which leaves the retry button; it loads directly,
  // without waiting in inTurn. The typed text survives that in the state.
  return (
    <View testID={`ledger-interactions-${postId}`}>
      <View style={styles.counts}>
        <Pressable
          testID={`ledger-like-${postId}`}
          role="button"
          {...pressedState(data?.likedByMe ?? false)}
          disabled={isBusy || !data}
          onPress={interactions.toggleLike}
          style={styles.count}
        >
          <AppText preset="subhead" style={[styles.label, data?.likedByMe && styles.liked]}>
            {`${t('ledgerInteractions.like')} ${data?.likesCount ?? '·'}`}
          </AppText>
        </Pressable>
        <Pressable
          testID={`ledger-comments-${postId}`}
          role="button"
          aria-expanded={isOpen}
          disabled={!data}
          onPress={interactions.toggleOpen}
          style={styles.count}
        >
          <AppText preset="subhead" style={styles.label}>
            {`${t('ledgerInteractions.comments')} ${data?.commentsCount ?? '·'}`}
          </AppText>
        </Pressable>
        {isBusy && <Spinner size="small" color={colors.accent} />}
      </View>
      {hasFailed && (
        <Pressable
          testID={`ledger-interactions-retry-${postId}`}
          role="button"
          onPress={interactions.load}
          style={styles.count}
        >
          <AppText preset="footnote" style={styles.failure}>
            {t('ledgerInteractions.retry')}
          </AppText>
        </Pressable>
      )}
      {isOpen && data && (
        <>
          <CommentList
            postId={postId}
            comments={data.comments}
            written={written}
            isBusy={isBusy}
            isLoadingMore={isLoadingMore}
            onRemove={confirmRemoveComment}
            onMore={interactions.loadMore}
          />
          <CommentField
            postId={postId}
            input={input}
            isBusy={isBusy}
            onType={interactions.type}
            onSend={interactions.addComment}
          />
        </>
      )}
      {dialogProps.visible && <AppDialog {...dialogProps} />}
    </View>
  );
}

/**
 * The negative margin takes back part of the height that the minimum touch size adds, so the
 * counts don't push their neighbours that far away.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  counts: { flexDirection: 'row', alignItems: 'center', gap: spacing.xl, marginVertical: -10 },
  count: { minHeight: minTouchTarget(), justifyContent: 'center' },
  label: { color: colors.textMuted },
  liked: { fontWeight: '600', color: colors.accentText },
  failure: { color: colors.dangerText },
}));
