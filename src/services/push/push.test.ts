/*
 * Tests how notifications become routes, and how the push service registers, withdraws and
 * silences the device as accounts come and go. Each setUp is one run of the app with a fake phone,
 * server, clock and session; two of them over the same stored map stand for a restart. What
 * reaches the server or the push service is logged in order in requests, and the opened pages in
 * opened. Tests then sign in, renew, go offline or let answers hang, and compare the logs.
 */
import type { AccountOwner } from '@/session';

import { createPushService } from './createPushService';
import { createPushIntent } from './pushIntent';
import { type PushData, routeFromNotification } from './routeFromNotification';

/**
 * One letter is a capital, so the expected route also shows that the id keeps its case.
 */
const ticketId = '0F8fad5b-d9cb-469f-a165-70867728950e';

// A type that names its own page goes before the deep link: a cancelled ticket with a bad id opens
// nothing, although its link is valid. A payment request without an id does fall back to the link.
// Of '/merchant-detail?id=1' only the path is kept, and a broken percent escape gives no target.
test.each([
  [{ deepLink: '/dropbox?focusItemId=a%20b' }, { kind: 'dropbox-item', focusItemId: 'a b' }],
  [{ deepLink: '/dropbox' }, { kind: 'route', route: '/dropbox' }],
  [{ deepLink: '/merchant-detail?id=1' }, { kind: 'route', route: '/merchant-detail' }],
  [{ deepLink: '/dropbox?focusItemId=%' }, undefined],
  [{ deepLink: 7 }, undefined],
  [
    { type: 'EVENT_TICKET_CANCELLED', entityId: ticketId, deepLink: '/dropbox' },
    { kind: 'route', route: `/event-tickets?ticketId=${ticketId}` },
  ],
  [{ type: 'EVENT_TICKET_CANCELLED', entityId: 'x', deepLink: '/dropbox' }, undefined],
  [
    { type: 'PAYMENT_REQUEST', entityId: 's1' },
    { kind: 'payment-request', sessionId: 's1' },
  ],
  [
    { type: 'PAYMENT_REQUEST', deepLink: '/dropbox' },
    { kind: 'route', route: '/dropbox' },
  ],
  [undefined, undefined],
])('a tapped notification with %j opens %j', (data, target) => {
  expect(routeFromNotification(data)).toEqual(target);
});

/**
 * Starts with ada signed in, online, on 'device 1', and with everything answering at once.
 */
function setUp({
  requestPermission = async () => true,
  launchedBy = null as PushData | null,
  /** What an earlier run of the app left behind. */
  stored = new Map<string, string>(),
} = {}) {
  let time = 0;
  let owner: AccountOwner | null = { token: 'ada', revision: 1 };
  let revision = 1;
  // Counts accounts, not tokens: signIn raises it and renew doesn't. By that the service tells
  // another account from a renewed session.
  let account = 1;
  const requests: string[] = [];
  const opened: string[] = [];
  const heard: Record<string, (data: PushData) => void> = {};
  // The resolvers of whatever hangs at the moment; release calls them all and empties the list.
  const held: (() => void)[] = [];
  let holds = false;
  let isSilent = false;
  let isOnline = true;
  let devices = 1;
  // Offline it throws before logging, so requests holds only what got through.
  const reach = async (request?: string) => {
    if (!isOnline) throw new Error('no network');
    if (request) requests.push(request);
  };
  // Removal goes by name, not by listener. That works because the service removes the old listener
  // before it adds the next.
  const listenAs = (name: string) => (listener: (data: never) => void) => {
    heard[name] = listener as (data: PushData) => void;
    return () => void delete heard[name];
  };
  const service = createPushService({
    messages: {
      // Stays false even after a yes, so every set-up that gets that far depends on the answer the
      // service has kept.
      hasPermission: async () => false,
      requestPermission,
      getDeviceToken: async () => `device ${devices}`,
      // While silent it hangs before the network is looked at, so a deletion is logged only after
      // the release. Each success moves the phone on to a new token: 'device 1' is followed by
      // 'device 2'.
      deleteDeviceToken: async () => {
        if (isSilent) await new Promise<void>((resolve) => held.push(resolve));
        await reach(`drop device ${devices}`);
        devices += 1;
      },
      onDeviceToken: listenAs('token'),
      onForegroundMessage: listenAs('foreground'),
      onNotificationTapped: listenAs('tapped'),
      // Names the same notification at every call, so opening it just once is up to the service.
      getLaunchNotification: async () => launchedBy,
    },
    storage: {
      getItem: async (key) => stored.get(key) ?? null,
      setItem: async (key, value) => void stored.set(key, value),
      removeItem: async (key) => void stored.delete(key),
    },
    isPreviewClient: false,
    appBundle: 'app',
    session: {
      getAccountOwner: async () => owner,
      // Compares objects, so a renewal or a new sign-in makes the earlier owner outdated even if
      // the token text is the same.
      isCurrentAccountOwner: async (asked) => asked === owner,
    },
    accountScreens: { getSnapshot: () => ({ revision: account, switching: false }) },
    // Logged before it hangs: the server has the registration, and only its answer is missing. The
    // device is named in the log only when it isn't the first.
    registerDevice: async ({ fcmToken }, { token }) => {
      await reach(`register ${token}${fcmToken === 'device 1' ? '' : ` on ${fcmToken}`}`);
      if (holds) await new Promise<void>((resolve) => held.push(resolve));
    },
    unregisterDevice: (_device, { token }) => reach(`withdraw ${token}`),
    intent: createPushIntent(() => time),
    requestBadgeRefresh: () => {},
    openRoute: (route) => void opened.push(route),
    whenIdle: async () => {},
    now: () => time,
  });
  // Lets the pending promise steps run until a real timer fires. Under fake timers it would hang,
  // so tests advance those by 0 ms instead.
  const settle = () => new Promise((resolve) => setTimeout(resolve, 0));
  return {
    service,
    requests,
    opened,
    heard,
    settle,
    signIn(token: string) {
      account += 1;
      owner = { token, revision: ++revision };
    },
    renew: (token: string) => (owner = { token, revision: ++revision }),
    signOut: () => (owner = null),
    hold: () => (holds = true),
    /** The push service no longer answers, until the next release. */
    silence: () => (isSilent = true),
    // Frees what hangs now and ends the silence, but a hold stays on for later registrations.
    release() {
      isSilent = false;
      held.splice(0).forEach((resolve) => resolve());
    },
    // Moves only the clock that the service and the intent read; timers don't advance with it.
    wait: (milliseconds: number) => (time += milliseconds),
    setOnline: (online: boolean) => (isOnline = online),
  };
}

beforeEach(() => jest.spyOn(console, 'log').mockImplementation());

test('the same sign-in on the same device registers once an hour', async () => {
  const { service, requests, wait, signIn } = setUp();
  await service.setupPush('en');
  await service.setupPush('en');
  expect(requests).toHaveLength(1);
  await service.setupPush('fr');
  // Exactly one hour is no longer within the hour, so the same registration goes out again as the
  // third request.
  wait(60 * 60_000);
  await service.setupPush('fr');
  expect(requests).toHaveLength(3);
  await service.teardownPush('ada');
  signIn('ada');
  await service.setupPush('fr');
  expect(requests.slice(3)).toEqual(['withdraw ada', 'register ada']);
});

test('of two set-ups in a row only the second registers', async () => {
  const { service, requests } = setUp();
  // Both calls raise the generation before either has its owner, so the first finds itself
  // overtaken and stops.
  await Promise.all([service.setupPush('en'), service.setupPush('fr')]);
  expect(requests).toEqual(['register ada']);
});

test('the phone asks for permission once, and every set-up takes that answer', async () => {
  const questions: ((isPermitted: boolean) => void)[] = [];
  const { service, requests, settle } = setUp({
    requestPermission: () => new Promise((answer) => questions.push(answer)),
  });
  void service.setupPush('en');
  await settle();
  // Starts while the question is still open, so both set-ups wait for the same answer. The first
  // is outdated by then and registers nothing.
  const setup = service.setupPush('en');
  await settle();
  questions[0]!(true);
  await setup;
  expect(requests).toEqual(['register ada']);
  await service.setupPush('en');
  expect(questions).toHaveLength(1);
});

test('the notification that launched the app opens its page once, after a sign-in', async () => {
  const { service, opened } = setUp({ launchedBy: { deepLink: '/dropbox' } });
  // During a sign-in the notification isn't even read, which leaves it for the next set-up.
  await service.setupPush('en', { isSigningIn: true });
  expect(opened).toEqual([]);
  await service.setupPush('en');
  await service.setupPush('en');
  expect(opened).toEqual(['/dropbox']);
});

test('while the device registers again, messages still arrive, and no launch waits for it', async () => {
  const { service, opened, heard, hold, settle } = setUp({ launchedBy: { deepLink: '/scan' } });
  await service.setupPush('en');
  hold();
  void service.setupPush('en');
  await settle();
  heard.tapped!({ deepLink: '/dropbox' });
  await settle();
  expect(opened).toEqual(['/scan', '/dropbox']);

  const slow = setUp({ launchedBy: { deepLink: '/scan' } });
  slow.hold();
  void slow.service.setupPush('en');
  await slow.settle();
  // The registration still hangs, so the page can only have opened ahead of it.
  expect(slow.opened).toEqual(['/scan']);
});

test('a renewed session opens what is tapped before the device has registered again', async () => {
  const { service, opened, heard, renew, signIn, setOnline } = setUp();
  await service.setupPush('en');
  jest.useFakeTimers(); // the registration is tried again
  setOnline(false);
  // The listeners of the first set-up go by the account, not the token. They outlast this renewal
  // and the failed registration, but not the sign-in of ben, whose tap opens nothing.
  renew('ada, renewed');
  jest.spyOn(console, 'warn').mockImplementation();
  await service.setupPush('en');
  heard.tapped!({ deepLink: '/dropbox' });
  await jest.advanceTimersByTimeAsync(0);
  expect(opened).toEqual(['/dropbox']);
  signIn('ben');
  heard.tapped!({ deepLink: '/scan' });
  await jest.advanceTimersByTimeAsync(0);
  expect(opened).toEqual(['/dropbox']);
  jest.useRealTimers();
});

test('a sign-out during the registration leaves the device unregistered and silent', async () => {
  const { service, requests, heard, hold, release, settle, signIn } = setUp();
  hold();
  const setup = service.setupPush('en');
  await settle();
  // Another owner makes the hanging registration outdated, so it will undo itself once it is
  // answered.
  signIn('nobody');
  const teardown = service.teardownPush('ada');
  await settle();
  // The withdrawal waits in the queue: sent now, it could arrive before the registration it is
  // meant to undo.
  expect(requests).toEqual(['register ada']);
  release();
  await Promise.all([setup, teardown]);
  // The outdated registration and the queued sign-out each withdraw, so the log may hold it twice.
  // What counts is that no registration follows.
  expect(requests.slice(1)).toContain('withdraw ada');
  expect(requests.at(-1)).toBe('withdraw ada');
  expect(heard).toEqual({});
});

test('a sign-out withdraws a device that an earlier run of the app has registered', async () => {
  const { service, requests } = setUp();
  // Nothing was set up in this run, so no token is remembered and the service has to ask the phone
  // for it.
  await service.teardownPush('ada');
  expect(requests).toEqual(['withdraw ada']);
});

test('another account’s sign-out leaves the device alone', async () => {
  const { service, requests, heard } = setUp();
  await service.setupPush('en');
  // The device is registered under ada's token, so the call returns before it touches the three
  // listeners or the server.
  await service.teardownPush('ben');
  expect(requests).toEqual(['register ada']);
  expect(Object.keys(heard)).toHaveLength(3);
});

test('whom a device could not be taken from loses it at the next start with a network', async () => {
  const stored = new Map<string, string>();
  const { service, setOnline } = setUp({ stored });
  await service.setupPush('en');
  setOnline(false);
  await service.teardownPush('ada');

  jest.useFakeTimers();
  // The new service knows only what was stored: after the failed withdrawal that is 'left behind',
  // which is carried out even though ada counts as signed in here.
  const next = setUp({ stored });
  next.setOnline(false);
  const stop = next.service.silenceDevice();
  // The first attempt fails offline and the next is due after 10 seconds, so being online at 9
  // seconds changes nothing yet.
  await jest.advanceTimersByTimeAsync(9_000);
  next.setOnline(true);
  expect(next.requests).toEqual([]);
  await jest.advanceTimersByTimeAsync(60_000);
  stop();
  // The deletion has cleared the order, so another look finds nothing to do.
  next.service.silenceDevice()();
  await jest.advanceTimersByTimeAsync(0);
  jest.useRealTimers();
  expect(next.requests).toEqual(['drop device 1']);
});

test('a sign-out right after a renewal leaves the account no device either', async () => {
  const { service, requests, renew, signOut, settle } = setUp();
  await service.setupPush('en');
  renew('ada, renewed');
  // The device is remembered under the token 'ada', so this sign-out withdraws nothing. The stored
  // 'registered' stays, and once nobody is signed in it is reason enough to drop the device.
  await service.teardownPush('ada, renewed');
  signOut();
  // Stopped as soon as it has started; the first attempt is under way by then and still finishes.
  service.silenceDevice()();
  await settle();
  expect(requests).toEqual(['register ada', 'drop device 1']);
});

test('a session that ended without a sign-out leaves the account no device, also at the next start', async () => {
  const stored = new Map<string, string>();
  const { service } = setUp({ stored });
  await service.setupPush('en');

  const next = setUp({ stored });
  next.service.silenceDevice()();
  await next.settle();
  expect(next.requests).toEqual([]); // still signed in: the first look at the session isn't over yet
  // From here 'registered' means an account that is gone, so the first look drops the device and
  // the second finds the note cleared.
  next.signOut();
  next.service.silenceDevice()();
  await next.settle();
  next.service.silenceDevice()();
  await next.settle();
  expect(next.requests).toEqual(['drop device 1']);
});

test('whoever signs in next shares the device with nobody', async () => {
  const { service, requests, setOnline, signIn } = setUp();
  await service.setupPush('en');
  setOnline(false);
  await service.teardownPush('ada');
  signIn('ben');
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  // Fails at the deletion that comes before registering, so ben never stands on the token that ada
  // still has.
  await service.setupPush('en');
  expect(requests).toEqual(['register ada']);
  setOnline(true);
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  // The retry after 10 seconds does both steps in order, and ben gets the token made after the
  // deletion.
  expect(requests.slice(1)).toEqual(['drop device 1', 'register ben on device 2']);
});

test('a push service that never answers holds up no sign-out, and takes nobody’s token later', async () => {
  const stored = new Map<string, string>();
  const app = setUp({ stored });
  const { service, requests } = app;
  await service.setupPush('en');
  app.setOnline(false);
  await service.teardownPush('ada');
  app.signOut();
  app.setOnline(true);
  app.silence();
  // The deletion ordered by ada's sign-out now hangs at the head of the queue, and everything
  // below lines up behind it.
  service.silenceDevice()();
  await app.settle();

  jest.useFakeTimers();
  app.signIn('ben');
  void service.setupPush('en');
  const signedOut = jest.fn();
  // Called before the set-up has got its owner, so it overtakes the set-up and ben is never
  // registered.
  void service.teardownPush('ben').then(signedOut);
  await jest.advanceTimersByTimeAsync(9_999);
  expect(signedOut).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(signedOut).toHaveBeenCalled();
  // Noted when the wait of 10 seconds ran out, so that a restart at this point would still drop
  // the token.
  expect([...stored.values()]).toEqual(['left behind']);

  app.signIn('carl');
  void service.setupPush('en');
  // However long it takes, carl isn't registered past the hanging deletion, which could otherwise
  // take his token.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(requests).toEqual(['register ada']);
  app.release();
  await jest.advanceTimersByTimeAsync(0);
  jest.useRealTimers();
  // The queue runs in the order asked for. The old deletion ends first, then ben's withdrawal,
  // which also orders a disposal because no registration of his was confirmed. So carl's set-up
  // drops device 2 before it registers device 3.
  expect(requests.slice(1)).toEqual([
    'drop device 1',
    'withdraw ben',
    'drop device 2',
    'register carl on device 3',
  ]);
});

test('whose registration hung when they signed out shares the device with nobody after a restart', async () => {
  const stored = new Map<string, string>();
  const { service, hold, signOut } = setUp({ stored });
  hold();
  jest.useFakeTimers();
  void service.setupPush('en');
  await jest.advanceTimersByTimeAsync(0);
  const teardown = service.teardownPush('ada');
  // The withdrawal can't pass the hanging registration, so the sign-out gives up waiting and
  // stores 'left behind'. With a mere 'registered', the set-up of ben after the restart would keep
  // the old token.
  await jest.advanceTimersByTimeAsync(10_000);
  await teardown;
  signOut();
  jest.useRealTimers();

  const next = setUp({ stored });
  next.signIn('ben');
  await next.service.setupPush('en');
  expect(next.requests).toEqual(['drop device 1', 'register ben on device 2']);
});

test('a payment request opens once in ten seconds, its listeners hear it each time', async () => {
  const { service, opened, heard, settle, wait, signIn } = setUp();
  const asked = jest.fn();
  service.onPaymentRequestPush(asked);
  await service.setupPush('en');
  const request = { type: 'PAYMENT_REQUEST', entityId: 's1' };
  // The waits add up to 0, 9,999 and 10,000 ms. The second request is too early to open the page
  // again, and it doesn't start the ten seconds anew, so the third one does.
  for (const milliseconds of [0, 9999, 1]) {
    wait(milliseconds);
    heard.foreground!(request);
    await settle();
  }
  expect(opened).toEqual(['/payment-request?sessionId=s1', '/payment-request?sessionId=s1']);
  expect(asked).toHaveBeenCalledTimes(3);
  // A message that arrives while the app is open moves nobody to its deep link; only payment
  // requests navigate by themselves.
  heard.foreground!({ deepLink: '/dropbox' });
  // The tap listener belongs to ada's account, so after this sign-in it opens nothing.
  signIn('ben');
  heard.tapped!({ deepLink: '/dropbox' });
  await settle();
  expect(opened).toHaveLength(2);
});
