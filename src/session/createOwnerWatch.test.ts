/*
 * Checks how an owner watch follows a session through a new sign-in, a renewed token, a cleared
 * token and a stop. Its snapshot and isCurrent are tested apart, because an owner can still be
 * shown when it no longer holds.
 */
import { createOwnerWatch } from './createOwnerWatch';
import { createTestSession } from './session.testing';

/**
 * The timer fires after the promise callbacks that are already waiting, which gives the watch time
 * to catch up.
 */
const letEverythingRun = () => new Promise((resolve) => setTimeout(resolve));

async function setUp() {
  const session = createTestSession();
  await session.signInAs('ada');
  const watch = createOwnerWatch(session);
  const stop = watch.start();
  await letEverythingRun();
  return { ...session, watch, stop };
}

test('a screen loses its owner with the account and gets the next one', async () => {
  const { watch, signInAs, registerLogoutHook } = await setUp();
  const first = watch.getSnapshot();
  expect(await watch.isCurrent(first)).toBe(true);

  const seen: unknown[] = [];
  // Looks at the watch while the logout hooks run: a single null means that the old owner was gone
  // by then.
  registerLogoutHook(() => seen.push(watch.getSnapshot()));
  await signInAs('ben');
  await letEverythingRun();
  expect(seen).toEqual([null]);
  expect(watch.getSnapshot()?.token).toContain('ben');
  expect(await watch.isCurrent(first)).toBe(false);
});

test('a renewed token gives a new owner, a refused one leaves the old one standing', async () => {
  const { watch, authStore } = await setUp();
  await authStore.refreshSession();
  await letEverythingRun();
  const renewed = watch.getSnapshot();
  expect(renewed?.token).toBe(await authStore.getAccessToken());
  expect(await watch.isCurrent(renewed)).toBe(true);

  await authStore.clearAccessToken();
  await letEverythingRun();
  expect(watch.getSnapshot()).toBe(renewed);
  expect(await watch.isCurrent(renewed)).toBe(false);
});

test('a screen that is gone holds nobody', async () => {
  const { watch, stop, signInAs } = await setUp();
  stop();
  await signInAs('ben');
  await letEverythingRun();
  expect(watch.getSnapshot()).toBeNull();
});
