import type { TokenType } from '@tavrin/shared-domain';
import { useState } from 'react';

export type MainTab = 'feed' | 'assets';
type AssetTab = 'mine' | 'token' | 'airdrop';
type TokenFilter = 'all' | TokenType;

export type Tabs = ReturnType<typeof useTabs>;

/** What the page shows below its header. `holdsTokens` is undefined until the merchant is there. */
export function useTabs(holdsTokens: boolean | undefined) {
  const [mainTab, setMainTab] = useState<MainTab>('feed');
  const [filter, setFilter] = useState<TokenFilter>('all');
  const [assetTab, setAssetTab] = useState<AssetTab>();

  function chooseAssetTab(tab: AssetTab) {
    setAssetTab(tab);
    if (tab === 'token') setFilter('all');
  }

  // Who holds something wants to see that first; once it is all spent, nothing is left to see there.
  const hasNoTab = assetTab === undefined || (assetTab === 'mine' && holdsTokens === false);
  if (holdsTokens !== undefined && hasNoTab) chooseAssetTab(holdsTokens ? 'mine' : 'token');

  return { mainTab, setMainTab, assetTab, chooseAssetTab, filter, setFilter };
}
