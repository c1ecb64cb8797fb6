import { useCallback, useRef } from 'react';

import { useTranslation } from '@/i18n';
import { deleteLedgerPost, getLedgerPost } from '@/services/api';
import type { LedgerPost } from '@/services/api/types';
import type { AccountOwner } from '@/session';
import type { useDialog } from '@/ui/useDialog';

import { answered } from '../records/succeeded';
import { changeFailedText } from './changeFailedText';
import { deleteForGood } from './deleteForGood';
import type { BeginStay } from './useStay';

type Viewer = AccountOwner & { userId: string };

type Options = {
  viewer: Viewer;
  beginStay: BeginStay;
  show: ReturnType<typeof useDialog>['show'];
  onDeleted: (postId: string) => void;
};

const MAX_PREVIEW_LENGTH = 120;

const isVersion = (version: unknown): version is number =>
  Number.isInteger(version) && (version as number) >= 0;

/** Only the author's own post, in the version that is about to be deleted. */
async function readPost(postId: string, viewer: Viewer) {
  const post = await answered(getLedgerPost(postId, viewer));
  if (post.userId !== viewer.userId) throw new Error('The post belongs to somebody else');
  if (!isVersion(post.version)) throw new Error('The post has no version');
  return post;
}

function shorten(text = '') {
  const characters = [...text];
  return characters.length > MAX_PREVIEW_LENGTH
    ? `${characters.slice(0, MAX_PREVIEW_LENGTH).join('')}…`
    : text;
}

/** Asks whether to delete a post of one's own, and does. */
export function usePostDeletion({ viewer, beginStay, show, onDeleted }: Options) {
  const { t } = useTranslation();
  const running = useRef(new Set<string>());

  const remove = useCallback(
    async (
      { id, version }: Pick<LedgerPost, 'id' | 'version'>,
      isStaying: () => Promise<boolean>,
    ) => {
      if (running.current.has(id)) return;
      running.current.add(id);
      try {
        if (!(await isStaying())) return;
        await deleteForGood(() => deleteLedgerPost(id, version, viewer));
        onDeleted(id);
      } catch (error) {
        if (await isStaying()) show('', t(changeFailedText(error, 'ledger.deleteFailed')));
      } finally {
        running.current.delete(id);
      }
    },
    [viewer, show, onDeleted, t],
  );

  return useCallback(
    async (post: LedgerPost) => {
      const isStaying = beginStay();
      const isMine = post.userId === viewer.userId;
      if (!isMine || running.current.has(post.id) || !(await isStaying())) return;
      try {
        const { version, text } = isVersion(post.version) ? post : await readPost(post.id, viewer);
        if (!(await isStaying())) return;
        show(
          t('ledger.deletePost'),
          t('ledger.deletePostPrompt'),
          [
            { text: t('common.cancel'), style: 'cancel' },
            {
              text: t('ledger.confirmDelete'),
              style: 'destructive',
              onPress: () => void remove({ id: post.id, version }, isStaying),
            },
          ],
          { preview: shorten(text) },
        );
      } catch {
        if (await isStaying()) show('', t('ledger.deleteFailed'));
      }
    },
    [viewer, beginStay, show, remove, t],
  );
}
