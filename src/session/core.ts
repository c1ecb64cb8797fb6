import type { AccountScreens } from './createAccountScreens';
import type { AuthStore } from './types';

// The names are settled; what stands behind them follows within the hour.
export declare const accountScreenStore: AccountScreens;
export declare const sessionCore: Pick<AuthStore, 'getAccessToken' | 'clearAccessToken'>;
