import { useCallback } from 'react';

import { useTranslation } from '@/i18n';
import { accepted } from '@/services/api/accepted';
import { getFavoriteStatus, removeFavorite, saveFavorite } from '@/services/api/ledgerReactions';
import type { DialogButton } from '@/ui/AppDialog';

import type { RunChange } from './useEntryChange';

/** Gives the button that saves a post to the viewer's favourites, or takes it out again. */
export function useFavoriteToggle(run: RunChange, showToast: (text: string) => void) {
  const { t } = useTranslation();

  return useCallback(
    async (postId: string): Promise<DialogButton> => {
      // A status that can't be had counts as "not saved".
      const status = await accepted(getFavoriteStatus('POST', postId)).catch(() => null);
      const isSaved = status?.favorited === true;
      const toggle = () =>
        run({
          key: `POST:${postId}`,
          send: () => accepted((isSaved ? removeFavorite : saveFavorite)('POST', postId)),
          onDone: () => showToast(t(isSaved ? 'ledger.unfavorited' : 'ledger.favorited')),
        });
      return { text: t(isSaved ? 'ledger.unfavorite' : 'ledger.favorite'), onPress: toggle };
    },
    [run, showToast, t],
  );
}
