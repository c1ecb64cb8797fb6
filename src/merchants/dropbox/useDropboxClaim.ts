import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

import { onClaimElsewhere } from '@/tokens/airdropClaims';
import { alertClaimProblem } from '@/tokens/alertClaimProblem';
import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import type { DropboxItem } from '@/services/api/types';

import { claimItem, type ClaimOutcome } from './claimItem';
import type { useDropboxItems } from './useDropboxItems';

/** Claims one item at a time, after a question. The question's texts stay while its window fades. */
export function useDropboxClaim({ pages, updateItem }: ReturnType<typeof useDropboxItems>) {
  const { t } = useTranslation();
  const beginVisit = useVisit();
  const claiming = useAction();
  const [asked, setAsked] = useState<{ item?: DropboxItem; isOpen: boolean }>({ isOpen: false });
  const [claimedId, setClaimedId] = useState<string>();

  // The page may have been left with a claim under way, and opened again before that was taken.
  const { isBusy } = claiming;
  const { reload } = pages;
  useFocusEffect(
    useCallback(
      () => (isBusy ? undefined : onClaimElsewhere(() => void reload())),
      [isBusy, reload],
    ),
  );

  const close = () => setAsked(({ item }) => ({ item, isOpen: false }));

  function confirm() {
    const { item, isOpen } = asked;
    if (item && isOpen && !claiming.isBusy) claim(item);
  }

  function claim(item: DropboxItem) {
    const isLooking = beginVisit();
    close();
    updateItem(item.id, { claimStatus: 'PROCESSING' });

    function end(outcome: ClaimOutcome) {
      if (outcome === 'claimed') {
        updateItem(item.id, { claimStatus: 'CLAIMED', claimedAt: new Date().toISOString() });
        return setClaimedId(item.id);
      }
      if (outcome === 'outdated') void pages.reload();
      else updateItem(item.id, { claimStatus: 'UNCLAIMED' });
      if (!isLooking()) return;
      const problem = outcome === 'outdated' ? 'failed' : outcome;
      alertClaimProblem(t, problem, 'dropbox.claimFailedToast');
    }
    void claiming.run(
      () => claimItem(item),
      end,
      () => end('failed'),
    );
  }

  return {
    ask: useCallback((item: DropboxItem) => setAsked({ item, isOpen: true }), []),
    /** The item claimed last, until its notice is closed. */
    claimedId,
    dismissSuccess: useCallback(() => setClaimedId(undefined), []),
    question: {
      item: asked.item,
      visible: asked.isOpen,
      isBusy: claiming.isBusy,
      onConfirm: confirm,
      onClose: close,
    },
  };
}
