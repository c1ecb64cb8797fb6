/*
 * Builds a complete holding from fixed defaults. Overrides merge at two levels, the holding's own
 * fields and those of its token; other nested objects, such as `merchant` or `allowedActions`, are
 * replaced whole.
 */
import type { AssetToken, EffectiveAsset } from '@/services/api/types';

/** A holding for tests: an ordinary one, but for what the test says. */
export function testHolding({
  token,
  ...holding
}: Partial<Omit<EffectiveAsset, 'token'>> & { token?: Partial<AssetToken> } = {}): EffectiveAsset {
  // A key given as undefined still wins over its default: `{ balance: undefined }` yields a
  // holding without a balance.
  return {
    merchant: {
      id: 'cafe',
      name: 'Café',
      businessType: 'food',
      logoUrl: '',
      walletAddress: '0xcafe',
    },
    balance: '10.00',
    lastSyncedAt: '2026-01-01T00:00:00.000Z',
    lastActivityAt: '2026-01-01T00:00:00.000Z',
    source: { type: 'PERSONAL', contextId: 'personal' },
    allowedActions: { canRedeem: true, canTransfer: true, canDistribute: false },
    ...holding,
    token: {
      contractAddress: '0x01',
      name: 'Coffee card',
      symbol: 'CUP',
      tokenType: 'GIFT_CARD',
      description: '',
      imageUrl: '',
      contentImages: [],
      decimals: 2,
      totalSupply: '1000',
      transferable: true,
      isExpired: false,
      interestEnabled: false,
      createdAt: '2026-01-01T00:00:00.000Z',
      ...token,
    },
  };
}
