import { useCallback } from 'react';

import { useTranslation } from '@/i18n';
import { accepted } from '@/services/api/accepted';
import { getFavoriteStatus, removeFavorite, saveFavorite } from '@/services/api/ledger';
import type { AccountOwner } from '@/session';
import type { DialogButton } from '@/ui/AppDialog';

import type { RunChange } from './useEntryChange';
import type { BeginStay } from './useStay';

type Options = {
  viewer: AccountOwner;
  beginStay: BeginStay;
  run: RunChange;
  showToast: (text: string) => void;
};

/** Gives the button that saves a post to the viewer's favourites, or takes it out again. */
export function useFavoriteToggle({ viewer, beginStay, run, showToast }: Options) {
  const { t } = useTranslation();

  /** Null when the viewer has left meanwhile. A status that can't be had counts as "not saved". */
  return useCallback(
    async (postId: string): Promise<DialogButton | null> => {
      const isStaying = beginStay();
      const status = await accepted(getFavoriteStatus('POST', postId, viewer)).catch(() => null);
      if (!(await isStaying())) return null;
      const isSaved = status?.favorited === true;
      const toggle = () =>
        run({
          key: `POST:${postId}`,
          send: () => accepted((isSaved ? removeFavorite : saveFavorite)('POST', postId, viewer)),
          onDone(_, isStillThere) {
            if (isStillThere) showToast(t(isSaved ? 'ledger.unfavorited' : 'ledger.favorited'));
          },
        });
      return { text: t(isSaved ? 'ledger.unfavorite' : 'ledger.favorite'), onPress: toggle };
    },
    [viewer, beginStay, run, showToast, t],
  );
}
