import type { PlainStore } from '@/platform/plainStore/types';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type { Accepted, Address, Display } from '@/services/api/types';
import type * as wallet from '@/services/api/wallet';
import type { FinancialSession } from '@/session/types';

import { DirectTransferIntentError } from '../../chatIntents/DirectTransferIntentError';

/** A merchant who is paid from a chat. */
export type MerchantOrder = {
  merchantId: string;
  tokenAddress: Address;
  amount: Display;
  targetWalletAddress: Address;
  contextId: string;
};

type Dependencies = Pick<typeof wallet, 'createConsumerOrder' | 'consumerPayOrder'> & {
  storage: Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem'>;
};

/** Whoever pays the same later than this means another payment. */
const RETRY_MS = 60 * 60_000;

/**
 * These payments carry no key of their own, but the server charges an order only once. So an order is
 * kept until somebody has heard what became of its payment, and an equal payment of the same account
 * meanwhile pays that order. Nothing here belongs to a screen: the payment goes on without it.
 */
export function createMerchantOrders({ storage, ...server }: Dependencies) {
  /** The orders that are being paid just now. */
  const underWay = new Map<string, Promise<Order>>();

  return {
    /** To be called when the person confirms. Only the function that it gives lets money move. */
    begin({ userId, environment }: FinancialSession, payment: MerchantOrder) {
      const { contextId, ...order } = payment;
      const content = JSON.stringify([environment.baseUrl, userId, payment]).toLowerCase();
      const key = `merchant-chat-order:v1:${content}`;
      const earlier = underWay.get(key);

      async function findOrCreate(): Promise<Order> {
        const kept = JSON.parse((await storage.getItem(key)) ?? 'null') as KeptOrder | null;
        if (kept && Date.now() - kept.triedAt < RETRY_MS) return kept;
        const { id } = await accepted(server.createConsumerOrder(order, { contextId }));
        if (!id) throw new Error(''); // nothing to say that people would understand
        return { id, createdAt: Date.now() };
      }

      async function keep({ id, createdAt }: Order) {
        const kept: KeptOrder = { id, createdAt, triedAt: Date.now() };
        await storage.setItem(key, JSON.stringify(kept)).catch(() => {
          throw new DirectTransferIntentError('INTENT_STORAGE_INVALID');
        });
      }

      /** Null when nobody wants it any more. */
      return async function pay(isWanted: () => boolean): Promise<PaidOrder | null> {
        const finding = earlier ?? underWay.get(key) ?? findOrCreate();
        underWay.set(key, finding);
        // An order that stays by mistake is paid once all the same.
        const forget = () => storage.removeItem(key).catch(() => {});
        try {
          const order = await finding;
          await keep(order);
          if (!isWanted()) return null;
          const answer = server.consumerPayOrder(order.id, {}, { contextId });
          const operation = await accepted(answer).catch(async (error) => {
            if (isOutcomeUnknown(error)) {
              throw new DirectTransferIntentError('ACCEPTANCE_UNCERTAIN');
            }
            await forget();
            throw error;
          });
          if (isWanted()) await forget(); // somebody hears of it
          return { ...operation, createdAt: order.createdAt };
        } finally {
          if (underWay.get(key) === finding) underWay.delete(key);
        }
      };
    },
  };
}

type Order = { id: string; createdAt: number };
type KeptOrder = Order & { triedAt: number };

/** With the time of the order: whoever hears of a payment late must not take it for a new one. */
type PaidOrder = Partial<Accepted> & Pick<Order, 'createdAt'>;
