/*
 * Makes one instance to share, because the payments under way are known only to its memory.
 */
import { plainStore } from '@/platform/plainStore';
import { consumerPayOrder, createConsumerOrder } from '@/services/api/orders';

import { createMerchantOrders } from './createMerchantOrders';

export const merchantOrders = createMerchantOrders({
  createConsumerOrder,
  consumerPayOrder,
  storage: plainStore,
});
