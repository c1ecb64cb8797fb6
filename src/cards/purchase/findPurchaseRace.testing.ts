// One random schedule of somebody who buys a Token for less: lost answers, refusals, second taps, and pages
// that are left and opened anew. The server knows purchases by no key, and buys whatever reaches it.
import type { WalletTransaction } from '@/services/api/types';
import { createSchedule, createTestRuns } from '@/session/schedule.testing';

import { createDiscountPurchase } from './createDiscountPurchase';

const TOKEN = '0xtoken';

/** A request to buy, and what the person has read of it since. */
type Request = {
  isBought: boolean;
  told?: 'bought' | 'refused';
  /** Earlier ones whose outcome they hadn't read when they sent it. */
  hidden: Request[];
};

/** What broke a rule, in words; nothing when all of them held. */
export async function findPurchaseRace(
  seed: number,
  tell?: (text: string) => void,
): Promise<string | undefined> {
  const schedule = createSchedule(seed, tell);
  const { random, request, pass, refuseSome } = schedule;
  const requests: Request[] = [];
  const history: WalletTransaction[] = [];
  const stored = new Map<string, string>();

  function buy(wanted: Request, amount: string) {
    refuseSome([400, 404, 422]);
    schedule.tell(`  ${amount} are bought by request ${requests.indexOf(wanted) + 1}`);
    wanted.isBought = true;
    history.unshift({
      id: `row ${history.length}`,
      status: 'confirmed',
      amount,
      businessAction: 'ISSUANCE',
      direction: 'in',
      token: { contractAddress: TOKEN },
    } as WalletTransaction);
    return {};
  }

  function openPage() {
    const service = createDiscountPurchase(TOKEN, {
      questions: createTestRuns(),
      purchases: createTestRuns(),
      storage: {
        getItem: async (key) => stored.get(key) ?? null,
        async setItem(key, value) {
          await pass('write');
          stored.set(key, value);
        },
        removeItem: async (key) => void stored.delete(key),
      },
      server: {
        getUserTransactions: ({ page = 1, pageSize = 20 } = {}) =>
          request('history', () => ({
            items: history.slice((page - 1) * pageSize, page * pageSize),
            total: history.length,
          })) as never,
        getAsyncOperation: () => Promise.reject(new Error('There is none')),
        discountPurchase({ amount }) {
          const hidden = requests.filter(({ told }) => told === undefined);
          const wanted: Request = { isBought: false, hidden };
          requests.push(wanted);
          return request('purchase', () => buy(wanted, amount)) as never;
        },
      },
    });
    const unsubscribe = service.subscribe(() => {
      const { step, outcome } = service.getSnapshot();
      const latest = requests.at(-1);
      if (!latest || latest.told || step === 'sending') return;
      if (outcome?.kind === 'bought' || outcome?.kind === 'submitted') latest.told = 'bought';
      if (outcome?.kind === 'refused') latest.told = 'refused';
      if (latest.told) schedule.tell(`  reads "${latest.told}"`);
    });
    const stop = service.start();
    return {
      ...service,
      leave() {
        unsubscribe();
        stop();
      },
    };
  }
  let page = openPage();

  function buyOnPage() {
    schedule.tell('presses "Purchase now"');
    const period = { lockDays: 30, discountPercent: 5 };
    void page.buy({ amount: random.pick(['5', '7']), period, price: '1' });
  }
  const { error } = console;
  console.error = () => {}; // each failed purchase is logged
  try {
    await schedule.run(3 + random.below(6), [
      buyOnPage,
      buyOnPage,
      () => schedule.letTimePass(random.pick([5, 60, 130]) * 1000),
      function reopen() {
        schedule.tell('the page is left and opened anew');
        page.leave();
        page = openPage();
      },
    ]);
  } finally {
    console.error = error;
  }
  page.leave();
  if (requests.some(({ told, isBought }) => told === 'refused' && isBought)) {
    return 'somebody read that nothing was bought, but it was';
  }
  const isTwice = ({ isBought, hidden }: Request) => isBought && hidden.some((one) => one.isBought);
  return requests.some(isTwice) ? 'bought again, while the first one was hidden' : undefined;
}
