// One random schedule of somebody who pays a merchant from a chat: lost answers, refusals, second taps,
// pages that are left and an app that is stopped, all within the hour in which an order is kept.
import { createSchedule } from '@/session/schedule.testing';

import { testCafe, testSessionOf } from '../../payments.testing';
import { createMerchantOrders } from './createMerchantOrders';

const AMOUNTS = ['5.00', '7.50'];

/** One press on "Confirm", and what the person knew before it. */
type Press = { number: number; amount: string; seenBefore: Set<string> };

/** What broke a rule, in words; nothing when all of them held. */
export async function findMerchantOrderRace(
  seed: number,
  tell?: (text: string) => void,
): Promise<string | undefined> {
  const schedule = createSchedule(seed, tell);
  const { random, request, pass, refuseSome } = schedule;
  const reports: string[] = [];
  let asking: Press | undefined; // it is asked whether it still wants to pay just before it does
  const orders = new Map<string, string>();
  const charged = new Set<string>();
  /** Orders that somebody has seen paid, and those that they were told weren't. */
  const seen = new Set<string>();
  const denied = new Set<string>();
  const triedBy = new Map<Press, string>();
  const stored = new Map<string, string>();
  let apps = 0;
  let screen = { isBusy: false };

  function charge(orderId: string, press: Press | undefined) {
    if (charged.has(orderId)) return;
    refuseSome([400, 404, 422]);
    const isHidden = (other: string) =>
      other !== orderId && orders.get(other) === press?.amount && !press?.seenBefore.has(other);
    schedule.tell(`  ${orderId} is paid by press ${press?.number}`);
    if ([...charged].some(isHidden)) reports.push('paid again, while the first one was hidden');
    charged.add(orderId);
  }

  function openApp() {
    apps += 1;
    const mine = apps;
    /** An app that was stopped does nothing more. */
    const whileItRuns = () => (mine === apps ? undefined : new Promise<void>(() => {}));
    return createMerchantOrders({
      storage: {
        async getItem(key) {
          await pass('read');
          await whileItRuns();
          return stored.get(key) ?? null;
        },
        async setItem(key, value) {
          await pass('write');
          await whileItRuns();
          stored.set(key, value);
        },
        async removeItem(key) {
          await pass('remove');
          await whileItRuns();
          stored.delete(key);
        },
        getAllKeys: async () => [...stored.keys()],
      },
      async createConsumerOrder(order) {
        const answer = await request('order', () => {
          const id = `order ${orders.size + 1}`;
          orders.set(id, order.amount);
          return { id } as never;
        });
        await whileItRuns();
        return answer;
      },
      async consumerPayOrder(orderId) {
        const press = asking;
        if (press) triedBy.set(press, orderId);
        const answer = request('payment', () => {
          charge(orderId, press);
          return { operationId: orderId } as never;
        });
        await answer.catch(whileItRuns);
        await whileItRuns();
        return answer;
      },
    });
  }
  let app = openApp();

  async function pay() {
    if (screen.isBusy) return; // its button is disabled
    screen.isBusy = true;
    const [opened, usedApp] = [screen, app];
    const isWanted = () => opened === screen && usedApp === app;
    const press: Press = {
      number: triedBy.size + 1,
      amount: random.pick(AMOUNTS),
      seenBefore: new Set(seen),
    };
    const payOrder = app.begin(testSessionOf('alice'), {
      merchantId: testCafe.merchantId,
      tokenAddress: testCafe.tokenAddress,
      targetWalletAddress: testCafe.walletAddress,
      contextId: 'personal',
      amount: press.amount,
    });
    schedule.tell(`pays ${press.amount}`);
    await pass('PIN');
    if (!isWanted()) return;
    try {
      const paid = await payOrder(() => {
        asking = press;
        return isWanted();
      });
      if (paid?.operationId && isWanted()) seen.add(paid.operationId);
    } catch (error) {
      const isUnknown = (error as { code?: string }).code === 'ACCEPTANCE_UNCERTAIN';
      const orderId = triedBy.get(press);
      schedule.tell(`  reads ${isUnknown ? 'that nobody knows' : 'that nothing was paid'}`);
      if (!isUnknown && orderId && isWanted()) denied.add(orderId);
    }
    opened.isBusy = false;
  }

  await schedule.run(3 + random.below(6), [
    () => void pay(),
    () => void pay(),
    () => void pay(),
    () => schedule.letTimePass(random.pick([30, 130, 400]) * 1000),
    function leave() {
      schedule.tell('the page is left');
      screen = { isBusy: false };
    },
    function restart() {
      schedule.tell('the app is started again');
      screen = { isBusy: false };
      app = openApp();
    },
  ]);
  if ([...denied].some((orderId) => charged.has(orderId) && !seen.has(orderId))) {
    reports.push('somebody read that nothing was paid, but money has moved');
  }
  return reports[0];
}
