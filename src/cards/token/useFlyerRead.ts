import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';

import { accepted } from '@/services/api/accepted';
import { markFlyerRead } from '@/services/api/push';
import type { ConsumerAssetDetail } from '@/services/api/types';
import { notifyPersonalNoticeChanges } from '@/services/notices';
import { requestBadgeRefresh } from '@/services/push/badges';

const LOOK_MS = 800;

/** Whoever looks at a flyer for a moment has read the notices about it. Each pull counts as a new look. */
export function useFlyerRead({ tokenType, contractAddress }: ConsumerAssetDetail, pulls: number) {
  const isFocused = useIsFocused();
  const isFlyer = tokenType === 'TICKET';
  useEffect(() => {
    if (!isFlyer || !isFocused) return;
    let isLooking = true;
    const timer = setTimeout(async () => {
      try {
        await accepted(markFlyerRead(contractAddress));
      } catch {
        return; // the next look tries again
      }
      if (!isLooking) return;
      notifyPersonalNoticeChanges();
      requestBadgeRefresh();
    }, LOOK_MS);
    return () => {
      isLooking = false;
      clearTimeout(timer);
    };
  }, [isFlyer, contractAddress, isFocused, pulls]);
}
