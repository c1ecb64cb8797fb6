import { isSameAddress } from '@/services/api/isSameAddress';
import type { WalletTransaction } from '@/services/api/types';
import { createStore } from '@/store/createStore';

export type IncomingPayment = Pick<WalletTransaction, 'amount' | 'createdAt'> & {
  tokenName: string;
};

type Movement = Pick<WalletTransaction, 'status'> &
  Partial<Pick<WalletTransaction, 'direction' | 'toAddress' | 'fromAddress'>>;

const POLL_MS = 3000;

/** Money that somebody else sent and that has arrived. */
export const isConfirmedIncoming = (
  { status, direction, toAddress, fromAddress }: Movement,
  walletAddress: string,
) =>
  status === 'confirmed' &&
  direction !== 'out' &&
  isSameAddress(toAddress, walletAddress) &&
  Boolean(fromAddress) &&
  !isSameAddress(fromAddress, walletAddress);

/**
 * Announces what arrives in one wallet, each payment once. What the first look finds was there before;
 * what came between two looks, however far apart, is news.
 */
export function createIncomingWatch(
  walletAddress: string,
  fetchNewest: () => Promise<WalletTransaction[]>,
) {
  const announced = createStore<IncomingPayment | null>(null);
  let known: Set<string> | undefined;

  function take(newest: WalletTransaction[]) {
    const incoming = newest.filter((one) => isConfirmedIncoming(one, walletAddress));
    const news = known && incoming.find(({ id }) => !known?.has(id));
    if (news) {
      const { amount, createdAt, token } = news;
      announced.set({ amount, createdAt, tokenName: token?.name ?? token?.symbol ?? '' });
    }
    known = new Set([...(known ?? []), ...incoming.map(({ id }) => id)]);
  }

  return {
    getSnapshot: announced.getSnapshot,
    subscribe: announced.subscribe,
    dismiss: () => announced.set(null),

    /** Looks again and again until the function that it gives is called. */
    start() {
      let hasStopped = false;
      let timer: ReturnType<typeof setTimeout> | undefined;

      async function look() {
        try {
          const newest = await fetchNewest();
          if (!hasStopped) take(newest);
        } catch {
          // The next look finds what this one missed.
        }
        if (!hasStopped) timer = setTimeout(look, POLL_MS);
      }
      void look();

      return () => {
        hasStopped = true;
        clearTimeout(timer);
      };
    },
  };
}
