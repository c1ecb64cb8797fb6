import type { ConsumerAssetDetail } from '@/services/api/types';

export const CARD_ADDRESS = `0x${'aB'.repeat(20)}`;

/** A held Token for tests: an ordinary one, but for what the test says. */
export const testCard = (changes: Partial<ConsumerAssetDetail> = {}): ConsumerAssetDetail => ({
  contractAddress: CARD_ADDRESS,
  name: 'Espresso Card',
  symbol: 'ESP',
  tokenType: 'STORED_VALUE',
  description: '',
  balance: '12.50',
  interestEnabled: false,
  isExpired: false,
  transferable: true,
  allowedActions: { canRedeem: true, canTransfer: true, canDistribute: false },
  imageUrl: '',
  contentImages: [],
  merchant: { id: 'cafe', name: 'Corner Cafe', logoUrl: '' },
  source: { type: 'PERSONAL', contextId: 'personal' },
  ...changes,
});
