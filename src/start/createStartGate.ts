import { settleWithin } from '@/loading/settleWithin';
import { createStore } from '@/store/createStore';

import type { PromptResult } from '@/session/biometricUnlock';
import { shouldForceLogout } from '@/session/biometricUnlock';
import { isPublicRoute } from './routeRules';

type GateState = {
  isReady: boolean;
  /** Somebody is signed in and unlocked, and has come past the gate to a page that asks for it. */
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
    /** A write that died left the session in doubt; fails when nobody can tell. */
    isBroken(): Promise<boolean>;
    /** No token is stored, and no write is about to bring one. */
    hasEnded(): Promise<boolean>;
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
  function change(changes: Partial<GateState>) {
    const before = state.getSnapshot();
    const names = Object.keys(changes) as (keyof GateState)[];
    // Most passages change nothing, and every screen listens.
    if (names.some((name) => changes[name] !== before[name])) state.set({ ...before, ...changes });
  }

  // Asked once in a run of the app, however often the gate is passed.
  let sessionRefresh: Promise<void> | undefined;
  let decision: Promise<Decision> | undefined;
  let unlockFailures = 0;

  let latestRun = 0;
  let segment: string | undefined;

  /** Ends whatever the gate is still doing for the person who was signed in. */
  function shut(outcome: 'locked' | 'signed-out') {
    latestRun += 1;
    const isLocked = outcome === 'locked';
    if (!isLocked) unlockFailures = 0;
    decision = Promise.resolve(isLocked ? 'locked' : 'unlocked');
    change({
      isReady: true,
      isAuthorized: false,
      isLocked,
      redirectTo: isLocked || isPublicRoute(segment) ? undefined : '/login',
    });
  }

  /** A token that is still stored afterwards keeps the app locked: it would open the account. */
  async function signOut() {
    await session.logout().catch(() => {});
    const isStillStored = await session.isLoggedIn().catch(() => true);
    return isStillStored ? 'locked' : 'signed-out';
  }

  /** May end long after the gate has gone on without it. */
  async function refreshSession() {
    await session.refreshSession().catch(() => false);
    const isBroken = await session.isBroken().catch(() => false); // unreadable just now is not broken
    if (isBroken) shut(await signOut());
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

  // The first preparation can run before there is a page to enter.
  let firstPreparation: Promise<void> | undefined;
  function prepareAhead() {
    firstPreparation ??= dependencies.prepare();
    firstPreparation.catch(() => {}); // whoever enters hears of it
    return firstPreparation;
  }

  async function enter(firstSegment: string | undefined): Promise<void> {
    // A browser enters the launch page before the first drawing, which enters it again.
    if (latestRun > 0 && firstSegment === segment) return;
    segment = firstSegment;
    latestRun += 1;
    const run = latestRun;
    const isSuperseded = () => run !== latestRun;
    const isPublic = isPublicRoute(firstSegment);
    // At once: it has led here, and would soon lead back from wherever the person goes next.
    if (isPublic) change({ redirectTo: undefined });

    let isLoggedIn: boolean;
    try {
      await (run === 1 ? prepareAhead() : dependencies.prepare());
      if (isSuperseded()) return;
      dependencies.refreshLabels();
      isLoggedIn = await settleWithin(session.isLoggedIn(), READ_SESSION_MS, false);
    } catch (error) {
      console.warn('[start.gate] failed:', error);
      if (isSuperseded()) return;
      change({ isReady: true, isAuthorized: false, redirectTo: isPublic ? undefined : '/login' });
      return;
    }
    if (isSuperseded()) return;

    if (!isLoggedIn) {
      dependencies.recoverClipboardClaim();
      change({ isAuthorized: false });
      if (!isPublic) {
        change({ isReady: true, redirectTo: '/init' });
        return;
      }
    }

    sessionRefresh ??= isLoggedIn
      ? settleWithin(refreshSession(), REFRESH_SESSION_MS, undefined)
      : Promise.resolve();
    await sessionRefresh;
    if (isSuperseded()) return;

    if (!decision && !isPublic) {
      change({ isReady: false });
      decision = decide();
    }
    const outcome = await decision;
    if (isSuperseded()) return;
    if (outcome === 'locked' || outcome === 'signed-out') shut(outcome);
    else change({ isReady: true, ...(!isPublic && { isAuthorized: true }) });
  }

  /** Leads away from pages that are dead since the server refused the token, or since a sign-out. */
  async function checkSession(): Promise<void> {
    const isOver = () => session.hasEnded().catch(() => false);
    if (state.getSnapshot().isAuthorized && (await isOver())) shut('signed-out');
  }

  async function logoutFromBiometricLock(): Promise<void> {
    await session.logout();
    if (!(await session.isLoggedIn())) shut('signed-out');
  }

  async function retryBiometricUnlock(): Promise<void> {
    const result = await runPrompt();
    if (!state.getSnapshot().isLocked) return; // signed out meanwhile: nothing is left to open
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
    checkSession,
    retryBiometricUnlock,
    logoutFromBiometricLock,
  };
}
