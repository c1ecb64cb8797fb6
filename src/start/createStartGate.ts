import { createStore } from '@/store/createStore';

import type { PromptResult } from '@/session/biometricUnlock';
import { shouldForceLogout } from '@/session/biometricUnlock';
import { settleWithin } from './settleWithin';

/** The first segments of the routes that open without being signed in. */
export const PUBLIC_ROUTES: readonly string[] = [
  'g',
  'social-login',
  'init',
  'login',
  'register',
  'forgot-password',
  'ppt-v2',
];

export type GateState = {
  isReady: boolean;
  /** Somebody is signed in and unlocked, on a route that asks for it. */
  isAuthorized: boolean;
  isLocked: boolean;
  redirectTo?: '/init' | '/login';
};

export type StartGateDependencies = {
  /** Server, storage and language; fails when the app can't start from what is stored. */
  prepare(): Promise<void>;
  refreshLabels(): void;
  recoverClipboardClaim(): void;
  session: {
    isLoggedIn(): Promise<boolean>;
    refreshSession(): Promise<boolean>;
    logout(): Promise<unknown>;
    /** A token is stored, but a write that died left the rest of the session in doubt. */
    isBroken(): Promise<boolean>;
  };
  /** Whether the signed-in person wants the app locked. */
  isLockWanted(): Promise<boolean>;
  prompt(): Promise<PromptResult>;
};

type Decision = 'unlocked' | 'locked' | 'signed-out';

const READ_SESSION_MS = 4000;
const REFRESH_SESSION_MS = 4000;

/** Decides what the app shows: at its start, and whenever the first route segment changes. */
export function createStartGate(dependencies: StartGateDependencies) {
  const { session } = dependencies;
  const state = createStore<GateState>({ isReady: false, isAuthorized: false, isLocked: false });
  const change = (changes: Partial<GateState>) => state.set({ ...state.getSnapshot(), ...changes });

  // Asked once in a run of the app, however often the gate is passed.
  let sessionRefresh: Promise<unknown> | undefined;
  let decision: Promise<Decision> | undefined;
  let unlockFailures = 0;

  let latestRun = 0;
  let isOnPublicRoute = false;
  let endedSessions = 0;

  const showSignedOut = () =>
    change({
      isReady: true,
      isAuthorized: false,
      isLocked: false,
      redirectTo: isOnPublicRoute ? undefined : '/login',
    });

  /** A token that is still stored afterwards keeps the app locked: it would open the account. */
  async function signOut(): Promise<Decision> {
    await session.logout().catch(() => {});
    const isStillStored = await session.isLoggedIn().catch(() => true);
    return isStillStored ? 'locked' : 'signed-out';
  }

  async function refreshSession() {
    await session.refreshSession().catch(() => false);
    if (!(await session.isBroken())) return;
    endedSessions += 1;
    if ((await signOut()) === 'signed-out') showSignedOut();
    else change({ isReady: true, isAuthorized: false, isLocked: true, redirectTo: undefined });
  }

  const runPrompt = () =>
    dependencies.prompt().catch((): PromptResult => ({ success: false, error: 'unknown' }));

  async function decide(): Promise<Decision> {
    try {
      if (!(await dependencies.isLockWanted())) return 'unlocked';
      const result = await runPrompt();
      if (result.success) return 'unlocked';
      unlockFailures = 1;
      return shouldForceLogout(unlockFailures, result.error) ? await signOut() : 'locked';
    } catch {
      return signOut();
    }
  }

  // The first preparation can run while the typeface loads.
  let preparedAhead: Promise<void> | undefined;
  function prepareAhead() {
    preparedAhead = dependencies.prepare();
    preparedAhead.catch(() => {}); // whoever enters hears of it
  }
  function prepare() {
    const preparation = preparedAhead ?? dependencies.prepare();
    preparedAhead = undefined;
    return preparation;
  }

  async function enter(firstSegment: string | undefined): Promise<void> {
    latestRun += 1;
    const run = latestRun;
    const isSuperseded = () => run !== latestRun;
    const isPublic = firstSegment !== undefined && PUBLIC_ROUTES.includes(firstSegment);
    isOnPublicRoute = isPublic;

    let isLoggedIn: boolean;
    try {
      await prepare();
      if (isSuperseded()) return;
      dependencies.refreshLabels();
      isLoggedIn = await settleWithin(session.isLoggedIn(), READ_SESSION_MS, false);
      if (isSuperseded()) return;
    } catch (error) {
      console.warn('[start.gate] failed:', error);
      if (!isSuperseded()) showSignedOut();
      return;
    }

    if (!isLoggedIn) dependencies.recoverClipboardClaim();
    if (!isLoggedIn && !isPublic) {
      change({ isReady: true, isAuthorized: false, redirectTo: '/init' });
      return;
    }
    if (isPublic) change({ redirectTo: undefined });

    const endedBefore = endedSessions;
    sessionRefresh ??= isLoggedIn
      ? settleWithin(refreshSession(), REFRESH_SESSION_MS, undefined)
      : Promise.resolve();
    await sessionRefresh;
    if (isSuperseded() || endedSessions !== endedBefore) return;

    if (decision || (isLoggedIn && !isPublic)) {
      if (!decision) {
        change({ isReady: false });
        decision = decide();
      }
      const outcome = await decision;
      if (isSuperseded()) return;
      if (outcome === 'locked') {
        change({ isReady: true, isAuthorized: false, isLocked: true, redirectTo: undefined });
        return;
      }
      if (outcome === 'signed-out') {
        decision = Promise.resolve('unlocked');
        showSignedOut();
        return;
      }
    }
    change({ isReady: true, ...(isLoggedIn && !isPublic && { isAuthorized: true }) });
  }

  async function logoutFromBiometricLock(): Promise<void> {
    await session.logout();
    if (await session.isLoggedIn()) return;
    unlockFailures = 0;
    decision = Promise.resolve('unlocked');
    change({ isReady: true, isAuthorized: false, isLocked: false, redirectTo: '/login' });
  }

  async function retryBiometricUnlock(): Promise<void> {
    const result = await runPrompt();
    if (result.success) {
      unlockFailures = 0;
      decision = Promise.resolve('unlocked');
      change({ isReady: true, isAuthorized: true, isLocked: false });
      return;
    }
    unlockFailures += 1;
    if (shouldForceLogout(unlockFailures, result.error)) await logoutFromBiometricLock();
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    prepareAhead,
    enter,
    retryBiometricUnlock,
    logoutFromBiometricLock,
  };
}
