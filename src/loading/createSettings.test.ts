/*
 * Checks settings against a server played by the variable `stored`, with a test session around
 * them. setUp opens a first page; a test then holds or breaks requests by name, makes changes, and
 * compares the snapshot with `log`, which lists requests in the order they began. Pages opened in
 * one test share the session, the queue of writes and `stored`.
 */
import { createAccountWrites } from '@/session/createAccountWrites';
import { createTestSession, createWaits } from '@/session/session.testing';

import { createSettings } from './createSettings';

const letEverythingRun = () => new Promise((resolve) => setTimeout(resolve));

type Values = { findable: boolean; audience: string };

async function setUp() {
  const waits = createWaits();
  const session = createTestSession(waits);
  await session.signInAs('ada');
  const log: string[] = [];
  let stored: Values = { findable: true, audience: 'ALL' };
  const writes = createAccountWrites(session.registerLogoutHook);
  const openPage = () => {
    const settings = createSettings<Values>(
      { runs: session.createRuns(), writes, authStore: session.authStore },
      {
        async load() {
          log.push('load');
          // Read before the pause: a held load answers with the values from when it was asked,
          // even if a save lands meanwhile.
          const read = stored;
          await waits.pause({ kind: 'request', name: 'load' });
          return read;
        },
        async save(changes) {
          // { audience: 'SELF', findable: false } gets the name 'SELF,false', by which a test can
          // find it in the log.
          const name = Object.values(changes).join();
          log.push(name);
          await waits.pause({ kind: 'request', name });
          stored = { ...stored, ...changes };
          // A request broken at the first pause leaves `stored` alone; broken here, the change is
          // stored and just its answer is lost.
          await waits.pause({ kind: 'request', name: `answer to ${name}` });
        },
      },
    );
    return { settings, close: settings.start() };
  };
  const { settings, close } = openPage();
  await letEverythingRun();
  log.length = 0;
  const shown = () => {
    const state = settings.getSnapshot();
    return state.phase === 'ready' && { ...state.data, isSaving: state.isSaving };
  };
  return { ...session, waits, log, settings, close, shown, openPage };
}

test('changes show at once and are saved in their order', async () => {
  const { settings, waits, log, shown } = await setUp();
  const answer = waits.hold('FRIENDS');
  const first = settings.change({ audience: 'FRIENDS' });
  const second = settings.change({ audience: 'SELF', findable: false });
  expect(shown()).toEqual({ audience: 'SELF', findable: false, isSaving: true });
  await letEverythingRun();
  expect(log).toEqual(['FRIENDS']);
  answer();
  expect(await Promise.all([first, second])).toEqual([true, true]);
  expect(log).toEqual(['FRIENDS', 'SELF,false']);
  expect(shown()).toEqual({ audience: 'SELF', findable: false, isSaving: false });
});

test('a failed change is taken back to what the server confirmed, unless it was changed again', async () => {
  const { settings, waits, shown } = await setUp();
  waits.break('SELF');
  const changes = ['SELF', 'FRIENDS', 'SELF'].map((audience) => settings.change({ audience }));
  // The first SELF fails while later changes of `audience` are still on their way, so nothing is
  // taken back and it gives true. The last one fails with none behind it.
  expect(await Promise.all(changes)).toEqual([true, true, false]);
  expect(shown()).toMatchObject({ audience: 'FRIENDS', isSaving: false });
  expect(settings.getSnapshot()).toMatchObject({ hasFailedToSave: true });
});

test('a change whose answer got lost stays, as the server holds it', async () => {
  const { settings, waits, shown } = await setUp();
  waits.break('answer to SELF');
  // The save rejects, but the load after it finds SELF on the server, so the change counts as
  // saved.
  expect(await settings.change({ audience: 'SELF' })).toBe(true);
  expect(shown()).toMatchObject({ audience: 'SELF', isSaving: false });

  // With the server out of reach nobody knows yet.
  waits.break('answer to FRIENDS');
  waits.break('load');
  // The load that would settle it fails too, so the page goes back to SELF although `stored` holds
  // FRIENDS.
  expect(await settings.change({ audience: 'FRIENDS' })).toBe(false);
  expect(settings.getSnapshot()).toMatchObject({
    data: { audience: 'SELF' },
    hasFailedToSave: true,
  });
  waits.repair();
  // This load finds the change that was taken back, and that ends the failure.
  await settings.reload();
  expect(settings.getSnapshot()).toMatchObject({
    data: { audience: 'FRIENDS' },
    hasFailedToSave: false,
  });
});

test('a load on its way does not undo a change', async () => {
  const { settings, waits, shown } = await setUp();
  const answer = waits.hold('load');
  const loading = settings.reload();
  // Lets the load get as far as reading ALL, so that its answer is older than the change.
  await letEverythingRun();
  const saving = settings.change({ audience: 'SELF' });
  answer();
  await Promise.all([loading, saving]);
  await letEverythingRun();
  expect(shown()).toMatchObject({ audience: 'SELF' });
});

test('another page of the account reads only what has been written', async () => {
  const { settings, waits, close, openPage, log } = await setUp();
  const answer = waits.hold('SELF');
  void settings.change({ audience: 'SELF' });
  close();
  const next = openPage();
  await letEverythingRun();
  // The new page's load waits for the queue of writes, so no 'load' is logged while SELF is held.
  expect(log).toEqual(['SELF']);
  answer();
  await letEverythingRun();
  expect(next.settings.getSnapshot()).toMatchObject({ data: { audience: 'SELF' } });
});

test('what waits when the account leaves is never sent', async () => {
  const { settings, waits, log, signInAs } = await setUp();
  const answer = waits.hold('SELF');
  const changes = ['SELF', 'FRIENDS'].map((audience) => settings.change({ audience }));
  await letEverythingRun();
  await signInAs('ben');
  answer();
  await Promise.all(changes);
  await letEverythingRun();
  // SELF had been sent before the account left, while FRIENDS was still queued. Loads are left
  // out, since the next account has its own.
  expect(log.filter((entry) => entry !== 'load')).toEqual(['SELF']);
});

test('a renewed token does not lose what waits', async () => {
  const { settings, waits, log, authStore } = await setUp();
  const answer = waits.hold('SELF');
  const changes = ['SELF', 'FRIENDS'].map((audience) => settings.change({ audience }));
  await letEverythingRun();
  expect(await authStore.refreshSession()).toBe(true);
  answer();
  // A change asks for the owner when its turn comes, so FRIENDS gets the one from after the
  // renewal.
  expect(await Promise.all(changes)).toEqual([true, true]);
  expect(log.filter((entry) => entry !== 'load')).toEqual(['SELF', 'FRIENDS']);
});

test('a change made while somebody else signs in does not reach their account', async () => {
  const { settings, log, signInAs } = await setUp();
  const signingIn = signInAs('ben');
  const late = settings.change({ audience: 'ALL' });
  await Promise.all([signingIn, late]);
  expect(log).not.toContain('ALL');
});

test('a change of one account never shows in the settings of the next', async () => {
  const { settings, waits, shown, signInAs } = await setUp();
  const answer = waits.hold('SELF');
  const saving = settings.change({ audience: 'SELF' });
  await letEverythingRun();
  await signInAs('ben');
  await letEverythingRun();
  const bens = { audience: 'ALL', findable: true, isSaving: false };
  expect(shown()).toEqual(bens);
  answer();
  await saving;
  // The former account's save has ended by now, but its change is no longer in `onTheirWay`, so
  // `change` returned before touching what is confirmed.
  expect(shown()).toEqual(bens);
});
