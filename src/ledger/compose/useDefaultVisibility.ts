import { useEffect, useState } from 'react';

import { getLedgerSettings } from '@/services/api';
import type { CardVisibility, PostVisibility } from '@/services/api/types';

import { answered } from '../records/succeeded';

const visibilities = new Map<CardVisibility, PostVisibility>([
  ['ALL', 'PUBLIC'],
  ['SELF', 'PRIVATE'],
]);

/** Who sees a new post unless its author chooses: those who see the author's posts anyway. */
export function useDefaultVisibility(isWanted: boolean): PostVisibility {
  const [visibility, setVisibility] = useState<PostVisibility>('FRIENDS');
  useEffect(() => {
    if (!isWanted) return;
    let isOpen = true;
    answered(getLedgerSettings()).then(
      ({ feedCard }) => {
        if (isOpen) setVisibility(visibilities.get(feedCard) ?? 'FRIENDS');
      },
      () => {}, // friends it stays
    );
    return () => {
      isOpen = false;
    };
  }, [isWanted]);
  return visibility;
}
