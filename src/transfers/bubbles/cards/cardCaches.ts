import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import { getApiErrorStatus } from '@/services/api/apiError';
import { getChatUserProfile } from '@/services/api/chat';
import { getConsumerAssetDetail, getConsumerMerchantDetail } from '@/services/api/consumer';
import type { ApiEnvelope } from '@/services/api/types';
import { accountScreenStore } from '@/session';

import { createCardCache } from './createCardCache';

// Told before any screen of the next account is drawn. Sign-out hooks run a little later, one by one.
const onAccountChange = accountScreenStore.subscribe;

/** What an answer holds, or "gone" if there is no such thing. Any other failure may pass. */
async function orGone<T>(answer: Promise<ApiEnvelope<T | null>>): Promise<T | 'gone'> {
  try {
    return (await accepted(answer)) ?? 'gone';
  } catch (error) {
    if ([404, 410].includes(getApiErrorStatus(error) ?? 0)) return 'gone';
    throw error;
  }
}

export const merchantCards = createCardCache(
  async (id) => (id ? orGone(getConsumerMerchantDetail(id)) : 'gone'),
  onAccountChange,
);

export const tokenCards = createCardCache(
  async (address) => (address ? orGone(getConsumerAssetDetail(address)) : 'gone'),
  onAccountChange,
);

export const contactCards = createCardCache(async (userId) => {
  const { nickname, avatarUrl } = await answered(getChatUserProfile(userId));
  return { nickname, avatarUrl };
}, onAccountChange);
