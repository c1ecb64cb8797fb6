import { openRoute } from '@/platform/navigation';
import type { RecommendationItem } from '@/services/api/types';

import { recommendedAddress } from './recommendations';

/** Opens the page of the Token, which offers its airdrop when it knows whose it is. */
export function openRecommendation(item: RecommendationItem) {
  const address = recommendedAddress(item);
  const [merchantId, airdropTaskId] = [item.merchant?.id, item.airdrop?.id];
  const offer = merchantId && airdropTaskId ? { merchantId, airdropTaskId } : {};
  openRoute('/card-detail', { address, ...offer });
}
