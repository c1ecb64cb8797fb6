import type { AssetToken, Display } from '@/services/api/types';

/** A Token with an amount: what `EffectiveAsset` and `TokenBalance` have in common. */
export type Holding = { token: AssetToken; balance: Display };
