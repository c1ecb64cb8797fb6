import { useCallback, useState } from 'react';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { systemAlert } from '@/platform/systemAlert';
import { accepted } from '@/services/api/accepted';
import { syncConsumerBalance } from '@/services/api/consumer';
import type { DropboxItem } from '@/services/api/types';
import { claimDropboxItem } from '@/services/api/wallet';

import { isOutdated } from './dropboxRules';
import type { useDropboxItems } from './useDropboxItems';

async function claim({ id, tokenAddress }: DropboxItem) {
  await accepted(claimDropboxItem(id));
  if (!tokenAddress) return;
  syncConsumerBalance(tokenAddress).catch(() => {
    // Only makes the wallet show it sooner.
  });
}

/** Claims one item at a time, after a question. The question's texts stay while its window fades. */
export function useDropboxClaim({ pages, updateItem }: ReturnType<typeof useDropboxItems>) {
  const { t } = useTranslation();
  const beginVisit = useVisit();
  const claiming = useAction();
  const [asked, setAsked] = useState<{ item?: DropboxItem; isOpen: boolean }>({ isOpen: false });
  const [claimedId, setClaimedId] = useState<string>();

  const close = () => setAsked(({ item }) => ({ item, isOpen: false }));

  function confirm() {
    const { item, isOpen } = asked;
    if (!item || !isOpen || claiming.isBusy) return;
    const isLooking = beginVisit();
    close();
    updateItem(item.id, { claimStatus: 'PROCESSING' });
    void claiming.run(
      () => claim(item),
      () => {
        updateItem(item.id, { claimStatus: 'CLAIMED', claimedAt: new Date().toISOString() });
        setClaimedId(item.id);
      },
      (error) => {
        if (isOutdated(error)) void pages.reload();
        else updateItem(item.id, { claimStatus: 'UNCLAIMED' });
        if (isLooking()) systemAlert(t('dropbox.claimFailedToast'));
      },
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
