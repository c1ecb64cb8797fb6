// Joins the session with the server it asks. Screens and services import `@/session`.
import { serverEnvironment } from '@/environment';
import * as server from '@/services/api/signIn';

import { accountScreenStore, sessionCore } from './sessionCore';
import { createRunsOf } from './createRuns';
import { createSessionStore } from './createSessionStore';

/**
 * Built on the same sessionCore as the exports below, so hooks and subscribers hear of the changes
 * that authStore makes.
 */
export const { authStore, registerSessionCleanup } = createSessionStore(sessionCore, server);

export const { registerLogoutHook } = sessionCore;
export const { getSessionSnapshot, subscribeSessionChanges, subscribeSessionOwner } =
  sessionCore.writes;

/**
 * Needs the finished authStore, so it comes last. Runs get the same writes object whose snapshot
 * is exported above.
 */
export const { createRuns, createFinancialRuns } = createRunsOf({
  authStore,
  session: sessionCore.writes,
  accountScreens: accountScreenStore,
  environment: serverEnvironment,
});
