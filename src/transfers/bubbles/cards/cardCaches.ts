import {
  getApiErrorStatus,
  getChatUserProfile,
  getConsumerAssetDetail,
  getConsumerMerchantDetail,
} from '@/services/api';
import type { ApiEnvelope } from '@/services/api/types';
import { accountScreenStore } from '@/session';

import { createCardCache } from './createCardCache';

// Told before any screen of the next account is drawn. Sign-out hooks run a little later, one by one.
const onAccountChange = accountScreenStore.subscribe;

/** What an answer holds, or "gone" if there is no such thing. Any other failure may pass. */
async function orGone<T>(answer: Promise<ApiEnvelope<T | null>>): Promise<T | 'gone'> {
  try {
    const { code, data } = await answer;
    return code === 0 && data ? data : 'gone';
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
  const { code, data } = await getChatUserProfile(userId);
  if (code !== 0 || !data) throw new Error('There is no such profile.');
  const { nickname, avatarUrl } = data;
  return { nickname, avatarUrl };
}, onAccountChange);
