import { useRef, useState } from 'react';

import type { MerchantPage } from './page/createMerchantPage';

export type RefreshAll = ReturnType<typeof useRefreshAll>;

/** Loads the page anew from its top, for buttons far down in it. */
export function useRefreshAll({ reload }: MerchantPage, scrollToTop: () => void) {
  const isRunning = useRef(false);
  const [isBusy, setBusy] = useState(false);

  async function run() {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    scrollToTop();
    await reload();
    isRunning.current = false;
    setBusy(false);
  }
  return { isBusy, run };
}
