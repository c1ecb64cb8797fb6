/*
 * Keeps the page, search and filters of the wallet home in one state object, and gives back that
 * object with a function that merges changes into it. The link parameter sets the first state and
 * is watched afterwards.
 */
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

/** A link to the welcome gift opens the page where it lies. */
export function useHomeChoice() {
  const { welcomeGifts } = useTextParameters<'/(tabs)'>();
  const isForGifts = welcomeGifts === '1';
  const [choice, setChoice] = useState<HomeChoice>({
    page: 'assets',
    searchOpen: false,
    ...(isForGifts ? welcomeGift : allAssets),
  });
  // Merges into the current state, so several calls before the next render don't overwrite each
  // other.
  const change = (changes: Partial<HomeChoice>) =>
    setChoice((current) => ({ ...current, ...changes }));

  const [wasForGifts, setForGifts] = useState(isForGifts);
  // Set during rendering, so React renders again before the old choice is shown. When the
  // parameter goes away, the choice stays as it is.
  if (wasForGifts !== isForGifts) {
    setForGifts(isForGifts);
    if (isForGifts) change({ ...welcomeGift, page: 'assets' });
  }
  return [choice, change] as const;
}
