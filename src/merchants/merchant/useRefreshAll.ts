import { useAction } from '@/loading/useAction';

import type { MerchantPage } from './page/createMerchantPage';

export type RefreshAll = ReturnType<typeof useRefreshAll>;

/** Loads the page anew from its top, for buttons far down in it. */
export function useRefreshAll({ reload }: MerchantPage, scrollToTop: () => void) {
  const { isBusy, run } = useAction();
  const refresh = () => {
    scrollToTop();
    return reload();
  };
  return { isBusy, run: () => run(refresh) };
}
