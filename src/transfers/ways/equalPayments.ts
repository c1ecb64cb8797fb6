/*
 * Joins the wallet engine, the chat engine and the merchant orders into one shared check for equal
 * payments, with the API telling whose an address is.
 */
import { accepted } from '@/services/api/accepted';
import { lookupAddressOwner } from '@/services/api/transactions';

import { directTransferIntents } from '../public/directTransferIntents';
import { walletTransferIntents } from '../public/walletTransferIntents';
import { merchantOrders } from '../transfer/payment/merchantOrders';
import { createEqualPayments } from './createEqualPayments';

export const equalPayments = createEqualPayments({
  wallet: walletTransferIntents,
  chat: directTransferIntents,
  merchantOrders,
  async findPersonAt(address) {
    const { owner } = await accepted(lookupAddressOwner(address));
    // Undefined matches no recipient, whereas a lookup that rejects counts as a possible match in
    // `mayBelongTo`.
    return owner?.type === 'USER' ? (owner.user?.id ?? owner.id) : undefined;
  },
});
