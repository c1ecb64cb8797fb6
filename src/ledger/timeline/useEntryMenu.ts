import { useCallback } from 'react';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { LedgerPost, LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';
import type { DialogButton } from '@/ui/AppDialog';
import type { useDialog } from '@/ui/useDialog';

import type { BeginStay } from '../actions/useStay';
import { entryKey } from '../records/entryKey';
import type { TimelineSession } from './useTimelineSession';

type Options = {
  session: TimelineSession;
  beginStay: BeginStay;
  show: ReturnType<typeof useDialog>['show'];
  editTrace: (trace: LedgerTrace) => void;
  deleteTrace: (trace: LedgerTrace) => void;
  deletePost: (post: LedgerPost) => void;
  favoriteButton: (postId: string) => Promise<DialogButton | null>;
  hide: (key: string) => void;
};

/** Opens the menu of an entry. What it offers depends on whose entry it is. */
export function useEntryMenu(options: Options) {
  const { session, beginStay, show, hide } = options;
  const { editTrace, deleteTrace, deletePost, favoriteButton } = options;
  const { t } = useTranslation();

  return useCallback(
    (entry: LedgerTimelineEntry) => {
      const isStaying = beginStay();
      const ifStaying = (act: () => void) => async () => {
        if (await isStaying()) act();
      };
      const cancel: DialogButton = { text: t('common.cancel'), style: 'cancel' };
      const showOwn = (edit: () => void, remove: () => void) =>
        show('', undefined, [
          { text: t('ledger.editPost'), onPress: ifStaying(edit) },
          { text: t('ledger.deletePost'), style: 'destructive', onPress: ifStaying(remove) },
          cancel,
        ]);

      const { kind, post, trace } = entry;
      if (kind !== 'favorite') {
        if (post?.isMine) {
          const edit = () => openRoute('/ledger-compose', { editPostId: post.id });
          return showOwn(edit, () => deletePost(post));
        }
        if (!post && trace?.userId === session.userId) {
          return showOwn(
            () => editTrace(trace),
            () => deleteTrace(trace),
          );
        }
      }
      const notInterested: DialogButton = {
        text: t('ledger.notInterested'),
        onPress: ifStaying(() => hide(entryKey(entry))),
      };
      const replaceButtons = show('', undefined, [notInterested, cancel]);
      if (kind === 'favorite' || !post) return;
      void favoriteButton(post.id).then((button) => {
        if (button) replaceButtons([notInterested, button, cancel]);
      });
    },
    [session, beginStay, show, hide, editTrace, deleteTrace, deletePost, favoriteButton, t],
  );
}
