import type { AccountScreens } from './createAccountScreens';
import type { FinancialRun, Runs } from './createRuns';
import type { AccountOwner, AuthStore, SessionSnapshot } from './types';

export type { AccountScreenSnapshot } from './createAccountScreens';
export type { FinancialRun, Run, Runs } from './createRuns';
export type * from './types';

// The names are settled; what stands behind them follows within the hour.
export declare const authStore: AuthStore;
export declare const accountScreenStore: AccountScreens;
export declare const getSessionSnapshot: () => SessionSnapshot;
export declare const subscribeSessionChanges: (listener: () => void) => () => void;
export declare const subscribeSessionOwner: (listener: () => void) => () => void;
export declare const registerLogoutHook: (hook: () => unknown) => () => void;
export declare const registerSessionCleanup: (cleanup: {
  teardownPush?: (token: string) => Promise<void>;
  revokeChatConsent?: () => Promise<void>;
  clearBiometricPreferences?: (identityKey: string) => Promise<void>;
}) => void;
export declare const createRuns: () => Runs;
export declare const createFinancialRuns: () => Runs<FinancialRun>;
export declare const useRuns: () => Runs;
export declare const useFinancialRuns: () => Runs<FinancialRun>;
export declare const useAccountOwner: () => {
  owner: AccountOwner | null;
  ownerRef: { readonly current: AccountOwner | null };
  isCurrent(owner: AccountOwner | null): Promise<boolean>;
};
