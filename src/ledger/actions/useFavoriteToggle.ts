import { useCallback, useRef } from 'react';

import { useTranslation } from '@/i18n';
import { getFavoriteStatus, removeFavorite, saveFavorite } from '@/services/api';
import type { AccountOwner } from '@/session';
import type { DialogButton } from '@/ui/AppDialog';
import type { useDialog } from '@/ui/useDialog';

import { succeeded } from '../records/succeeded';
import type { BeginStay } from './useStay';

type Options = {
  viewer: AccountOwner;
  beginStay: BeginStay;
  show: ReturnType<typeof useDialog>['show'];
  showToast: (text: string) => void;
};

/** Gives the button that saves a post to the viewer's favourites, or takes it out again. */
export function useFavoriteToggle({ viewer, beginStay, show, showToast }: Options) {
  const { t } = useTranslation();
  const running = useRef(new Set<string>());

  const toggle = useCallback(
    async (postId: string, isSaved: boolean, isStaying: () => Promise<boolean>) => {
      if (running.current.has(postId)) return;
      running.current.add(postId);
      try {
        if (!(await isStaying())) return;
        const request = isSaved ? removeFavorite : saveFavorite;
        await succeeded(request('POST', postId, viewer));
        if (await isStaying()) showToast(t(isSaved ? 'ledger.unfavorited' : 'ledger.favorited'));
      } catch {
        if (await isStaying()) show('', t('chatx.actionFailed'));
      } finally {
        running.current.delete(postId);
      }
    },
    [viewer, show, showToast, t],
  );

  /** Null when the viewer has left meanwhile. A status that can't be had counts as "not saved". */
  return useCallback(
    async (postId: string): Promise<DialogButton | null> => {
      const isStaying = beginStay();
      const status = await succeeded(getFavoriteStatus('POST', postId, viewer)).catch(() => null);
      if (!(await isStaying())) return null;
      const isSaved = status?.favorited === true;
      return {
        text: t(isSaved ? 'ledger.unfavorite' : 'ledger.favorite'),
        onPress: () => void toggle(postId, isSaved, isStaying),
      };
    },
    [viewer, beginStay, toggle, t],
  );
}
