/*
 * Builds the dialog for an entry and leaves the work to the callbacks in its options. Own posts
 * and own traces get edit and delete; everything else can be hidden, and a post can also get its
 * favorite button.
 */
import { useCallback } from 'react';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { LedgerPost, LedgerTrace } from '@/services/api/types';
import type { DialogButton } from '@/ui/AppDialog';
import type { useDialog } from '@/ui/useDialog';

import type { ShownEntry } from './groupDistributionTraces';
import { hidingKey } from './withoutHidden';

type Options = {
  /** The viewer's. */
  userId: string;
  show: ReturnType<typeof useDialog>['show'];
  editTrace: (trace: LedgerTrace) => void;
  deleteTrace: (trace: LedgerTrace) => void;
  deletePost: (post: LedgerPost) => void;
  /**
   * A promise, so the menu can't have this button when it opens.
   */
  favoriteButton: (postId: string) => Promise<DialogButton>;
  hide: (keys: string[]) => void;
};

/** Opens the menu of an entry. What it offers depends on whose entry it is. */
export function useEntryMenu(options: Options) {
  const { userId, show, hide, editTrace, deleteTrace, deletePost, favoriteButton } = options;
  const { t } = useTranslation();

  return useCallback(
    (entry: ShownEntry) => {
      const cancel: DialogButton = { text: t('common.cancel'), style: 'cancel' };
      const showOwn = (edit: () => void, remove: () => void) =>
        show('', undefined, [
          { text: t('ledger.editPost'), onPress: edit },
          { text: t('ledger.deletePost'), style: 'destructive', onPress: remove },
          cancel,
        ]);

      const { kind, post, trace } = entry;
      // A favorite skips the owner's menu even when it points to the viewer's own post, as the
      // entry is about the favorite.
      if (kind !== 'favorite') {
        if (post?.isMine) {
          const edit = () => openRoute('/ledger-compose', { editPostId: post.id });
          return showOwn(edit, () => deletePost(post));
        }
        // Looked at only without a post, so an entry that has both is judged by its post.
        if (!post && trace?.userId === userId) {
          return showOwn(
            () => editTrace(trace),
            () => deleteTrace(trace),
          );
        }
      }
      const notInterested: DialogButton = {
        text: t('ledger.notInterested'),
        onPress: () => hide([hidingKey(entry)]),
      };
      // Opens at once with what is known; the returned function swaps the buttons later, so the
      // full list is passed again, with the favorite button in the middle.
      const replaceButtons = show('', undefined, [notInterested, cancel]);
      // Traces and favorites have no button to wait for, so their menu stays at two.
      if (kind === 'favorite' || !post) return;
      void favoriteButton(post.id).then((button) =>
        replaceButtons([notInterested, button, cancel]),
      );
    },
    [userId, show, hide, editTrace, deleteTrace, deletePost, favoriteButton, t],
  );
}
