/*
 * Lists the comments of one post in two runs, with the button for further ones between them. The
 * first run is what has been read from the start of the list; the second holds the viewer's new
 * comments, whose page hasn't been read yet. Taps go out through the callbacks, and the list
 * changes when its owner passes new props.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import type { LedgerComment } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { publicName } from '../records/names';
import type { Reactions } from './createInteractions';

type Props = {
  postId: string;
  comments: Reactions['comments'];
  /** New ones of the viewer that stand behind all further comments. */
  written: readonly LedgerComment[];
  /**
   * Blocks deleting while another change runs; loading more has a flag of its own.
   */
  isBusy: boolean;
  isLoadingMore: boolean;
  /**
   * Reports the tap and removes nothing here; the owner asks the viewer first.
   */
  onRemove: (commentId: string) => void;
  onMore: () => void;
};

export function CommentList(props: Props) {
  const { postId, comments, written, isBusy, isLoadingMore, onRemove, onMore } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  // Shared by both runs, so that a new comment looks the same before and after its page is read.
  // The delete button needs isMine to be exactly true: a comment without that field gets none.
  const draw = (shown: readonly LedgerComment[]) =>
    shown.map(({ id, user, text, isMine }) => (
      <View key={id} style={!isCrowded && styles.row}>
        <AppText preset="subhead" style={[styles.text, !isCrowded && styles.growing]}>
          {labelled(publicName(user, t('ledgerInteractions.user')), text ?? '')}
        </AppText>
        {isMine === true && (
          <Pressable
            testID={`ledger-comment-delete-${id}`}
            role="button"
            disabled={isBusy}
            onPress={() => onRemove(id)}
            style={[styles.remove, isCrowded && styles.below]}
          >
            <AppText preset="footnote" style={styles.muted}>
              {t('common.delete')}
            </AppText>
          </Pressable>
        )}
      </View>
    ));
  // The order tells where the gap is: with '1' read, more to come and 'new' just written, it shows
  // 1, the button, new. Loading more fills in above 'new'.
  return (
    <View style={styles.list}>
      {draw(comments.items)}
      {comments.nextCursor && (
        <Pressable
          testID={`ledger-comments-more-${postId}`}
          role="button"
          disabled={isLoadingMore}
          onPress={onMore}
          style={styles.more}
        >
          <AppText preset="footnote" style={[styles.accent, isLoadingMore && styles.faint]}>
            {t('ledgerInteractions.more')}
          </AppText>
        </Pressable>
      )}
      {draw(written)}
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  list: { gap: spacing.xs, paddingTop: 10 },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  text: { paddingVertical: 4 },
  growing: { flex: 1 },
  remove: { paddingVertical: 5, paddingHorizontal: 12 },
  below: { alignSelf: 'flex-end' },
  muted: { color: colors.textMuted },
  more: { minHeight: minTouchTarget(), justifyContent: 'center' },
  accent: { color: colors.accentText },
  faint: { opacity: 0.5 },
}));
