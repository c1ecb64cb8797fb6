import { useState } from 'react';

import { useTextParameters } from '@/platform/useTextParameters';

import type { DiscoverCategory } from '../discover/useDiscoverSearch';
import type { AssetCategory } from '../myAssets/listHomeAssets';
import type { HomePage } from './homePages';

/** What somebody sees of the wallet home, and has typed and chosen there. */
type HomeChoice = {
  page: HomePage;
  searchOpen: boolean;
  searchQuery: string;
  assetCategory: AssetCategory;
  receivedGiftsOnly: boolean;
  discoverCategory: DiscoverCategory;
};

const beginning = { searchQuery: '', discoverCategory: 'assets' } as const;
const allAssets = { ...beginning, assetCategory: 'ALL', receivedGiftsOnly: false } as const;
const welcomeGift = { ...beginning, assetCategory: 'TICKET', receivedGiftsOnly: true } as const;

/**
 * A link to the welcome gift opens the page where it lies. Once the session has moved, shown by its
 * `revision`, searches and filters start over.
 */
export function useHomeChoice(revision: number | undefined) {
  const { welcomeGifts } = useTextParameters<'/(tabs)'>();
  const isForGifts = welcomeGifts === '1';
  const startOver = isForGifts ? welcomeGift : allAssets;
  const [choice, setChoice] = useState<HomeChoice>({
    page: 'assets',
    searchOpen: false,
    ...startOver,
  });
  const change = (changes: Partial<HomeChoice>) =>
    setChoice((current) => ({ ...current, ...changes }));

  const [known, setKnown] = useState({ isForGifts, revision });
  if (known.isForGifts !== isForGifts || known.revision !== revision) {
    setKnown({ isForGifts, revision });
    if (isForGifts && !known.isForGifts) change({ ...welcomeGift, page: 'assets' });
    else if (known.revision !== undefined && known.revision !== revision) change(startOver);
  }
  return [choice, change] as const;
}
