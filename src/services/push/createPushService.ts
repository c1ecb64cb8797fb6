import { createPolling } from '@/loading/createPolling';
import { settleWithin } from '@/loading/settleWithin';
import type { PlainStore } from '@/platform/plainStore/types';
import type { PushMessages } from '@/platform/pushMessages/types';
import { routeAddress } from '@/platform/routes';
import { isUnjudged } from '@/services/api/apiError';
import type { PushRegistration } from '@/services/api/push';
import type { AccountOwner, AccountScreenSnapshot, AuthStore } from '@/session';
import { createQueue } from '@/store/createQueue';
import { createSignal } from '@/store/createSignal';

import { createTokenDisposal } from './createTokenDisposal';
import type { PushIntent } from './pushIntent';
import {
  type PushData,
  resolvePaymentRequestIntent,
  routeFromNotification,
} from './routeFromNotification';

type Remove = () => void;

type PushServiceDependencies = {
  messages: PushMessages;
  storage: Pick<PlainStore, 'getItem' | 'setItem' | 'removeItem'>;
  /** The store's preview client has no push messages of ours. */
  isPreviewClient: boolean;
  appBundle: string;
  session: Pick<AuthStore, 'getAccountOwner' | 'isCurrentAccountOwner'>;
  accountScreens: { getSnapshot(): AccountScreenSnapshot };
  registerDevice(registration: PushRegistration, caller: { token: string }): Promise<unknown>;
  unregisterDevice(deviceToken: string, caller: { token: string }): Promise<unknown>;
  intent: PushIntent;
  requestBadgeRefresh(): void;
  openRoute(route: string): void;
  /** Registering can wait until nobody waits for other answers. */
  whenIdle(): Promise<void>;
  now(): number;
};

const REPEAT_MS = 60 * 60_000;
const NETWORK_WAIT_MS = 10_000;
const SIGN_OUT_WAIT_MS = 10_000;

/** Ties the device to the signed-in account and turns its messages into navigation. */
export function createPushService(dependencies: PushServiceDependencies) {
  const { messages, session, intent, openRoute } = dependencies;
  const paymentRequests = createSignal();
  const tokenDisposal = createTokenDisposal(dependencies);

  let generation = 0;
  let settingUpFor: string | undefined;
  let registered: { deviceToken: string; accessToken: string } | undefined;
  let confirmed: { registration: string; at: number } | undefined;
  let listeners: Partial<Record<'token' | 'foreground' | 'tapped', Remove>> = {};

  // One registration or withdrawal at a time, in the order asked for: a sign-out must never overtake
  // the registration that it undoes.
  const queueDeviceOperation = createQueue();

  // Asked once in a run of the app: Android takes a second refusal for a final one.
  let answer: Promise<boolean> | undefined;
  const ensurePermission = async () =>
    (await messages.hasPermission()) || (answer ??= messages.requestPermission());

  const withdraw = (deviceToken: string, accessToken: string) =>
    dependencies
      .unregisterDevice(deviceToken, { token: accessToken })
      .then(tokenDisposal.noteWithdrawal)
      .catch(tokenDisposal.order);

  function listen(kind: keyof typeof listeners, add: () => Remove) {
    listeners[kind]?.();
    listeners[kind] = add();
  }

  function focusPaymentRequest(sessionId: string) {
    if (!intent.claimPaymentRequestNavigation(sessionId)) return;
    openRoute(routeAddress('/payment-request', { sessionId }));
    console.log('[push.focusPaymentRequest] opened', sessionId);
  }

  function openNotification(data: PushData | null | undefined) {
    const target = routeFromNotification(data);
    if (target?.kind === 'payment-request') focusPaymentRequest(target.sessionId);
    if (target?.kind === 'dropbox-item') {
      intent.setDropboxFocus({ focusItemId: target.focusItemId });
      openRoute('/dropbox');
    }
    if (target?.kind === 'route') openRoute(target.route);
  }

  // Read once in a run: the phone goes on naming it, and later every notification tapped meanwhile.
  let launchedBy: Promise<PushData | null | undefined> | undefined;
  async function openLaunchNotification(run: Run) {
    launchedBy ??= messages.getLaunchNotification().catch(() => null); // the device registers all the same
    const data = await launchedBy;
    if (!data || !(await run.isCurrent())) return;
    launchedBy = Promise.resolve(null);
    openNotification(data);
  }

  function register(owner: AccountOwner, locale: string, run: Run) {
    return queueDeviceOperation(async () => {
      if (!(await run.isCurrent())) return false;
      await tokenDisposal.carryOut(); // or whoever was here before would share the device
      const deviceToken = await messages.getDeviceToken();
      if (!(await run.isCurrent())) return false;
      const registration = JSON.stringify([deviceToken, owner.token, owner.revision, locale]);
      const isConfirmed = confirmed?.registration === registration;
      if (isConfirmed && dependencies.now() - confirmed!.at < REPEAT_MS) return true;
      confirmed = undefined;
      const pair = { deviceToken, accessToken: owner.token };
      registered = pair;
      await tokenDisposal.noteRegistration();
      await dependencies.registerDevice(
        {
          fcmToken: deviceToken,
          platform: 'android',
          appBundle: dependencies.appBundle,
          locale,
          ticketNotices: true,
        },
        { token: owner.token },
      );
      if (await run.isCurrent()) {
        confirmed = { registration, at: dependencies.now() };
        return true;
      }
      // The account changed while the server was answering: take back what it just stored.
      if (registered === pair) registered = undefined;
      await withdraw(deviceToken, owner.token);
      return false;
    });
  }

  type Run = { isCurrent(): Promise<boolean> };

  /** Holds under a renewed token, too, for which the device may not be registered yet. */
  function followAccount(): Run {
    const { revision } = dependencies.accountScreens.getSnapshot();
    return {
      isCurrent: async () =>
        (await session.getAccountOwner({ settled: true })) !== null &&
        dependencies.accountScreens.getSnapshot().revision === revision,
    };
  }

  async function registerAndListen(owner: AccountOwner, locale: string, run: Run) {
    const isPermitted = await ensurePermission();
    if (!(await run.isCurrent())) return;
    if (!isPermitted) {
      console.log('[push.setupPush] permission not granted, aborting registration');
      return;
    }
    if (!(await register(owner, locale, run))) return;
    const account = followAccount();
    if (!(await run.isCurrent())) return;

    // Not tied to the run: until the next one has registered the device, these go on for the account.
    const sameToken: Run = { isCurrent: () => session.isCurrentAccountOwner(owner) };
    listen('token', () =>
      messages.onDeviceToken(() => {
        register(owner, locale, sameToken).catch(() => {
          // The next start of the app registers again.
        });
      }),
    );
    listen('foreground', () =>
      messages.onForegroundMessage(async (data) => {
        if (!(await account.isCurrent())) return;
        dependencies.requestBadgeRefresh();
        const payment = resolvePaymentRequestIntent(data);
        if (!payment) return;
        paymentRequests.notify();
        focusPaymentRequest(payment.sessionId);
      }),
    );
    listen('tapped', () =>
      messages.onNotificationTapped(async (data) => {
        if (await account.isCurrent()) openNotification(data);
      }),
    );
  }

  /** Until then the device may stand under whoever was signed in before. */
  function registerLater(owner: AccountOwner, locale: string, run: Run) {
    const attempt = async () => {
      if (!(await run.isCurrent())) return true;
      return registerAndListen(owner, locale, run).then(
        () => true,
        (error: unknown) => !isUnjudged(error),
      );
    };
    const attempts = createPolling(attempt, { first: false, isOver: Boolean });
    attempts.setInterval(NETWORK_WAIT_MS);
    attempts.start();
  }

  /**
   * Registers the device for the signed-in account; the newest call wins. While somebody is still signing
   * in, the notification that launched the app waits: the end of the sign-in would close its page.
   */
  async function setupPush(locale: string, { isSigningIn = false } = {}): Promise<void> {
    if (dependencies.isPreviewClient) {
      console.log('[push.setupPush] skipped in the preview client');
      return;
    }
    const own = ++generation;
    const owner = await session.getAccountOwner({ settled: true });
    if (!owner || generation !== own) return;

    settingUpFor = owner.token;
    const run = {
      isCurrent: async () =>
        generation === own && (await session.isCurrentAccountOwner(owner)) && generation === own,
    };
    try {
      if (!isSigningIn) await openLaunchNotification(run); // first: registering may take long
      await dependencies.whenIdle();
      await registerAndListen(owner, locale, run);
    } catch (error) {
      console.warn('[push.setupPush] failed:', error);
      if (isUnjudged(error)) registerLater(owner, locale, run);
    } finally {
      if (generation === own) settingUpFor = undefined;
    }
  }

  /** Takes the device back from an account that signs out. */
  async function teardownPush(accessToken: string): Promise<void> {
    if (dependencies.isPreviewClient) return;
    if (registered && registered.accessToken !== accessToken) return;
    const isOthersSoon = settingUpFor !== undefined && settingUpFor !== accessToken;
    if (!isOthersSoon) {
      generation += 1;
      settingUpFor = undefined;
    }
    for (const remove of Object.values(listeners)) remove();
    listeners = {};
    const pair = registered;
    // Else the device may still stand under an account from before this one, which this one can't withdraw.
    const isOwn = confirmed !== undefined;
    registered = undefined;
    confirmed = undefined;
    if (!pair && isOthersSoon) return tokenDisposal.order(); // whoever is set up begins with that
    const withdrawal = queueDeviceOperation(async () => {
      // Whoever signs out at the lock was registered by an earlier run of the app.
      const deviceToken = pair?.deviceToken ?? (await messages.getDeviceToken().catch(() => null));
      if (deviceToken) await withdraw(deviceToken, accessToken);
      if (!deviceToken || !isOwn) await tokenDisposal.order();
      return true;
    });
    // A silent push service mustn't keep anybody signed in. What is under way keeps its place in the queue:
    // if it were given up, a late deletion could take the next account's token.
    const isDone = await settleWithin(withdrawal, SIGN_OUT_WAIT_MS, false);
    if (!isDone) await tokenDisposal.order();
  }

  async function disposeOfToken() {
    const before = generation;
    const isSignedOut = !(await session.getAccountOwner({ settled: true }));
    await queueDeviceOperation(() =>
      // Whoever has signed in meanwhile may have registered the device already.
      tokenDisposal.carryOut({ isSignedOut: isSignedOut && generation === before }),
    );
    return true;
  }

  /**
   * For the time during which nobody is signed in, until the function that it gives is called: if the device
   * still stands under the last account, this ends it as soon as there is a network. That account couldn't be
   * told, or has lost its session without a sign-out.
   */
  function silenceDevice(): () => void {
    if (dependencies.isPreviewClient) return () => {};
    const attempts = createPolling(disposeOfToken, { isOver: Boolean });
    attempts.setInterval(NETWORK_WAIT_MS);
    return attempts.start();
  }

  return {
    setupPush,
    teardownPush,
    silenceDevice,
    /** Called for every payment request that arrives while the app is open. */
    onPaymentRequestPush: paymentRequests.subscribe,
  };
}
