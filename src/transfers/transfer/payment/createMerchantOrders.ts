import { isOutcomeUnknown } from '@/services/api/apiError';
import { dataOf } from '@/services/api/dataOf';
import type { Accepted, Address, Display } from '@/services/api/types';
import type * as wallet from '@/services/api/wallet';
import type { FinancialSession } from '@/session/types';

import { DirectTransferIntentError } from '../../chatIntents/DirectTransferIntentError';

/** A merchant who is paid from a chat. */
export type MerchantPayment = {
  merchantId: string;
  tokenAddress: Address;
  amount: Display;
  targetWalletAddress: Address;
  contextId: string;
};

type Server = Pick<typeof wallet, 'createConsumerOrder' | 'consumerPayOrder'>;

/**
 * These payments carry no key of their own, but the server charges an order only once. So an order is
 * kept until somebody has heard what became of its payment, and an equal payment of the same account
 * meanwhile pays that order. Nothing here belongs to a screen: the payment goes on without it.
 */
export function createMerchantOrders(server: Server) {
  /** The ids of the orders by what they pay. */
  const unheard = new Map<string, Promise<string>>();

  return {
    /** To be called when the person confirms. Only the function that it gives lets money move. */
    begin({ userId, environment }: FinancialSession, payment: MerchantPayment) {
      const { contextId, ...order } = payment;
      const key = JSON.stringify([environment.baseUrl, userId, payment]).toLowerCase();
      const earlier = unheard.get(key);

      async function create() {
        const { id } = await dataOf(server.createConsumerOrder(order, { contextId }));
        if (!id) throw new Error(''); // nothing to say that people would understand
        return id;
      }

      /** Null when nobody wants it any more. */
      return async function pay(isWanted: () => boolean): Promise<Partial<Accepted> | null> {
        const orderId = earlier ?? unheard.get(key) ?? create();
        const forget = () => {
          if (unheard.get(key) === orderId) unheard.delete(key);
        };
        unheard.set(key, orderId);
        const id = await orderId.catch((error) => {
          forget();
          throw error;
        });
        if (!isWanted()) return null;

        const answer = await server.consumerPayOrder(id, {}, { contextId }).catch((error) => {
          if (isOutcomeUnknown(error)) throw new DirectTransferIntentError('ACCEPTANCE_UNCERTAIN');
          forget();
          throw error;
        });
        forget();
        return dataOf(Promise.resolve(answer));
      };
    },
  };
}
