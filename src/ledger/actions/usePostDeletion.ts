/*
 * Deletes a post after asking. The returned callback first makes sure of a version, reading the
 * post from the server when the one at hand has none, and then opens a dialog with a shortened
 * preview. Only the dialog's delete button starts the deletion, which goes through `run` under a
 * key of that post and ends in `onDeleted`.
 */
import { useCallback } from 'react';

import { useTranslation } from '@/i18n';
import { answered } from '@/services/api/answered';
import { deleteLedgerPost, getLedgerPost } from '@/services/api/ledger';
import type { LedgerPost } from '@/services/api/types';
import type { useDialog } from '@/ui/useDialog';

import { deleteForGood } from './deleteForGood';
import type { RunChange } from './useEntryChange';

type Options = {
  run: RunChange;
  show: ReturnType<typeof useDialog>['show'];
  onDeleted: (postId: string) => void;
};

const MAX_PREVIEW_LENGTH = 120;

type Versioned = LedgerPost & { version: number };

/**
 * Zero is a valid version; a missing, negative or fractional one is not.
 */
const isVersioned = (post: LedgerPost): post is Versioned =>
  Number.isInteger(post.version) && post.version! >= 0;

/** Only the author's own post, in the version that is about to be deleted. */
async function readPost(postId: string) {
  const post = await answered(getLedgerPost(postId));
  if (!post.isMine) throw new Error('The post belongs to somebody else');
  if (!isVersioned(post)) throw new Error('The post has no version');
  return post;
}

function shorten(text: string) {
  // Split by code points, so the cut can't fall inside a surrogate pair: 121 characters become the
  // first 120 and "…".
  const characters = [...text];
  return characters.length > MAX_PREVIEW_LENGTH
    ? `${characters.slice(0, MAX_PREVIEW_LENGTH).join('')}…`
    : text;
}

/** Asks whether to delete a post of one's own, and does. */
export function usePostDeletion({ run, show, onDeleted }: Options) {
  const { t } = useTranslation();

  return useCallback(
    async (post: LedgerPost) => {
      const { id } = post;
      try {
        // Both come from the same object, so the preview shows the text of the version that is to
        // be deleted.
        const { version, text } = isVersioned(post) ? post : await readPost(id);
        const remove = () =>
          run({
            key: `post:${id}`,
            send: () => deleteForGood(() => deleteLedgerPost(id, version)),
            onDone: () => onDeleted(id),
            failedText: 'ledger.deleteFailed',
            isVersioned: true,
          });
        show(
          t('ledger.deletePost'),
          t('ledger.deletePostPrompt'),
          [
            { text: t('common.cancel'), style: 'cancel' },
            { text: t('ledger.confirmDelete'), style: 'destructive', onPress: remove },
          ],
          { preview: shorten(text ?? '') },
        );
      } catch {
        // Covers the reading before the dialog; a deletion that fails later is reported through
        // `run`.
        show('', t('ledger.deleteFailed'));
      }
    },
    [run, show, onDeleted, t],
  );
}
