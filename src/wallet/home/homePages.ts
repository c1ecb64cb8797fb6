import type { TextKey } from '@/i18n';

/** The pages of the wallet home, from left to right. */
export type HomePage = 'assets' | 'hot' | 'merchants';

export const homePages: { page: HomePage; label: TextKey; testID?: string }[] = [
  { page: 'assets', label: 'home.tokensTab' },
  { page: 'hot', label: 'home.hotTab', testID: 'wallet-tab-hot' },
  { page: 'merchants', label: 'home.issuersTab' },
];

export const pageIndex = (shown: HomePage) => homePages.findIndex(({ page }) => page === shown);

/** The page beside the shown one, or the same where there is none. */
export const pageBeside = (shown: HomePage, step: 1 | -1): HomePage =>
  homePages[pageIndex(shown) + step]?.page ?? shown;
