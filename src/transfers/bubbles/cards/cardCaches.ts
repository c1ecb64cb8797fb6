import { getConsumerAssetDetail } from '@/services/api/assets';
import { getChatUserProfile } from '@/services/api/friends';
import { getConsumerMerchantDetail } from '@/services/api/merchants';
import { accountScreenStore } from '@/session';

import { createCardCache } from './createCardCache';

// Told before any screen of the next account is drawn. Sign-out hooks run a little later, one by one.
const onAccountChange = accountScreenStore.subscribe;

export const merchantCards = createCardCache(getConsumerMerchantDetail, onAccountChange);
export const tokenCards = createCardCache(getConsumerAssetDetail, onAccountChange);
export const contactCards = createCardCache(getChatUserProfile, onAccountChange);
