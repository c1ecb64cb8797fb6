export { accountScreenStore } from './sessionCore';
export type { AccountScreenSnapshot } from './createAccountScreens';
export type { Run, Runs } from './createRuns';
export {
  authStore,
  createFinancialRuns,
  createRuns,
  getSessionSnapshot,
  registerLogoutHook,
  registerSessionCleanup,
  subscribeSessionChanges,
  subscribeSessionOwner,
} from './authStore';
export type * from './types';
export { useAccountOwner } from './useAccountOwner';
export { useFinancialRuns, useRuns } from './useRuns';
export { isMerchantContext } from './walletContexts';
