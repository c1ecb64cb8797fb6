/*
 * Decides what the menu button of an item opens. On one's own page each kind has its own menu, for
 * changing or deleting the record; elsewhere the one offer is to save or unsave the post that the
 * item shows. Changes go through the shared `run`, and their callbacks edit the loaded list
 * through `update`, so a row goes without the page being loaded again.
 */
import { useCallback } from 'react';

import { useTranslation } from '@/i18n';
import type { LoadedPages } from '@/loading/usePages';
import { openRoute } from '@/platform/navigation';
import { removeFavorite } from '@/services/api/ledgerReactions';
import type { LedgerFavorite, LedgerPost } from '@/services/api/types';
import type { useDialog } from '@/ui/useDialog';

import { deleteForGood } from '../../actions/deleteForGood';
import type { RunChange } from '../../actions/useEntryChange';
import { useFavoriteToggle } from '../../actions/useFavoriteToggle';
import { usePostDeletion } from '../../actions/usePostDeletion';
import { withoutItem } from './itemChanges';
import { postOf, type ProfileItem } from './readProfileItem';
import { useTraceMenu } from './useTraceMenu';

/** What it takes to change an item and to say what came of it. */
export type ItemActions = {
  run: RunChange;
  show: ReturnType<typeof useDialog>['show'];
  showToast: (text: string) => void;
  update: LoadedPages<ProfileItem>['update'];
  /** Its header counts the posts. */
  reloadProfile: () => Promise<void>;
};

/** Opens the menu of an item: on their own page people change it, on other pages they save posts. */
export function useItemMenu(isOwnPage: boolean, actions: ItemActions) {
  const { run, show, showToast } = actions;
  const openPostMenu = usePostMenu(actions);
  const openTraceMenu = useTraceMenu(actions);
  const openFavoriteMenu = useFavoriteMenu(actions);
  const favoriteButton = useFavoriteToggle(run, showToast);
  const { t } = useTranslation();

  return useCallback(
    (item: ProfileItem) => {
      // A `favorite-activity` matches none of these, so nothing opens for it on one's own page.
      if (isOwnPage) {
        if (item.kind === 'post') openPostMenu(item.record);
        if (item.kind === 'trace') openTraceMenu(item.record);
        if (item.kind === 'favorite') openFavoriteMenu(item.record);
        return;
      }
      // Null for a trace, for a saved thing that isn't a post and for a favourite that is gone; no
      // dialog opens then.
      const post = postOf(item);
      if (!post) return;
      const cancel = { text: t('common.cancel'), style: 'cancel' } as const;
      // The dialog opens at once with cancel alone, because the other button comes from a promise.
      // `show` returns the function that puts both in place when it resolves.
      const replaceButtons = show('', undefined, [cancel]);
      // Asks by the id of the post, which for a saved post differs from the id of the item.
      void favoriteButton(post.id).then((button) => replaceButtons([button, cancel]));
    },
    [isOwnPage, openPostMenu, openTraceMenu, openFavoriteMenu, favoriteButton, show, t],
  );
}

/** For a post of one's own. */
function usePostMenu({ run, show, update, reloadProfile }: ItemActions) {
  const { t } = useTranslation();
  const onDeleted = useCallback(
    (id: string) => {
      // Takes away the item of kind `post` alone; a favourite in the list that shows the same post
      // stays.
      update((items) => withoutItem(items, 'post', id));
      void reloadProfile();
    },
    [update, reloadProfile],
  );
  const deletePost = usePostDeletion({ run, show, onDeleted });

  return useCallback(
    (post: LedgerPost) => {
      const edit = () => openRoute('/ledger-compose', { editPostId: post.id });
      show('', undefined, [
        { text: t('ledger.editPost'), onPress: edit },
        {
          text: t('ledger.deletePost'),
          style: 'destructive',
          onPress: () => void deletePost(post),
        },
        { text: t('common.cancel'), style: 'cancel' },
      ]);
    },
    [deletePost, show, t],
  );
}

/** For something that the viewer has saved. */
function useFavoriteMenu({ run, show, update }: ItemActions) {
  const { t } = useTranslation();
  return useCallback(
    ({ id, targetType, targetId }: LedgerFavorite) => {
      // Two names are in use: the request and the key go by the target's type and id, while the
      // row is found by the favourite's own id.
      const remove = () =>
        run({
          key: `${targetType}:${targetId}`,
          send: () => deleteForGood(() => removeFavorite(targetType, targetId)),
          onDone: () => update((items) => withoutItem(items, 'favorite', id)),
        });
      show('', undefined, [
        { text: t('ledger.unfavorite'), style: 'destructive', onPress: remove },
        { text: t('common.cancel'), style: 'cancel' },
      ]);
    },
    [run, show, update, t],
  );
}
