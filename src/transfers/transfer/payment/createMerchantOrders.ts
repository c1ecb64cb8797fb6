import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import { doubtAfter, endsDoubt, failureOf } from '@/services/api/moneyAnswer';
import type * as orders from '@/services/api/orders';
import type { Accepted, Address, Display } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

import { DirectTransferIntentError } from '../../chatIntents/DirectTransferIntentError';
import { createKeptOrders, type Order, type OrderStorage } from './createKeptOrders';

/** A merchant who is paid from a chat. */
export type MerchantOrder = {
  merchantId: string;
  tokenAddress: Address;
  amount: Display;
  targetWalletAddress: Address;
  contextId: string;
};

type PaidFor = Pick<MerchantOrder, 'merchantId' | 'tokenAddress' | 'amount'>;

type Dependencies = Pick<typeof orders, 'createConsumerOrder' | 'consumerPayOrder'> & {
  storage: OrderStorage;
};

const keyOf = ({ userId, environment }: FinancialSession, payment: MerchantOrder) =>
  JSON.stringify([environment.baseUrl, userId, payment]).toLowerCase();

const uncertain = () => new DirectTransferIntentError('ACCEPTANCE_UNCERTAIN');

/**
 * These payments carry no key of their own, but the server charges an order only once. So an order is
 * kept until somebody has heard what became of its payment, and an equal payment of the same account
 * meanwhile pays that order. Nothing here belongs to a screen: the payment goes on without it.
 */
export function createMerchantOrders({ storage, ...server }: Dependencies) {
  const kept = createKeptOrders(storage);
  const underWay = new Map<string, Promise<PaidOrder | null>>();
  let forgetting = Promise.resolve();

  return {
    /** Whether an equal payment of before may have been made. */
    mayBePaid: async (session: FinancialSession, payment: MerchantOrder) =>
      (await kept.find(keyOf(session, payment)))?.doubt !== undefined,

    /**
     * The same for whatever wallet of the merchant was paid, unless the person knows of it. Null when
     * there is nothing to ask them about.
     */
    async findDoubtAbout({ userId, environment }: FinancialSession, payment: PaidFor) {
      const { merchantId, tokenAddress, amount } = payment;
      const texts = [environment.baseUrl, userId, merchantId, tokenAddress, amount];
      const doubts = await kept.findDoubts(texts);
      return doubts.length > 0 ? { markSeen: () => Promise.all(doubts.map(kept.markSeen)) } : null;
    },

    /** To be called when the person confirms. Only the function that it gives lets money move. */
    begin(session: FinancialSession, payment: MerchantOrder) {
      const { contextId, ...content } = payment;
      const key = keyOf(session, payment);
      const earlier = underWay.get(key);

      async function findOrCreate(): Promise<Order> {
        await forgetting;
        const found = await kept.find(key);
        if (found) return found;
        await kept.forgetOld().catch(() => {}); // the next payment tries again
        const { id } = await accepted(server.createConsumerOrder(content, { contextId }));
        if (!id) throw new Error(''); // nothing to say that people would understand
        return { id, createdAt: Date.now() };
      }

      async function payOrder(isWanted: () => boolean): Promise<PaidOrder | null> {
        const order = await findOrCreate();
        // The app may be stopped before the answer.
        await kept.keep(key, { ...order, doubt: Date.now() }).catch((error) => {
          throw order.doubt === undefined ? error : uncertain();
        });
        if (!isWanted()) {
          await kept.keep(key, order);
          return null;
        }
        const sentAt = Date.now(); // the phone may have slept since
        try {
          const operation: Partial<Accepted> = await answered(
            server.consumerPayOrder(order.id, {}, { contextId }),
          );
          const isAccepted = Boolean(operation.operationId || operation.txHash);
          if (!isAccepted) throw new TypeError('The answer names no payment');
          return { ...operation, createdAt: order.createdAt };
        } catch (error) {
          const doubt = endsDoubt(error, order.doubt)
            ? undefined
            : doubtAfter(error, sentAt, order.doubt);
          if (failureOf(doubt) === 'refused') {
            await kept.forget(key);
            throw error;
          }
          await kept.keep(key, { ...order, doubt }).catch(() => {}); // what stands there will do
          throw uncertain();
        }
      }

      /** Null when nobody wants it any more. */
      return async function pay(isWanted: () => boolean): Promise<PaidOrder | null> {
        let paid: PaidOrder | null = null;
        // One request at a time: what an answer means depends on those before it.
        for (let other = earlier ?? underWay.get(key); other && !paid; other = underWay.get(key)) {
          paid = await other.catch(() => null);
        }
        if (!paid) {
          const paying = payOrder(isWanted).finally(() => underWay.delete(key));
          underWay.set(key, paying);
          paid = await paying;
        }
        // Somebody hears of it, but only at once: they may leave while the device writes.
        if (paid && isWanted()) forgetting = forgetting.then(() => kept.forget(key));
        return paid;
      };
    },
  };
}

/** With the time of the order: whoever hears of a payment late must not take it for a new one. */
type PaidOrder = Partial<Accepted> & Pick<Order, 'createdAt'>;
