export type TokenType =
  'GIFT_CARD' | 'STORED_VALUE' | 'COUPON' | 'TICKET' | 'MEMBERSHIP' | 'GREETING';
export type TransactionType = 'MINT' | 'TRANSFER' | 'CONSUME' | 'REFUND' | 'RECHARGE' | 'AIRDROP';
export type CampaignType = 'AIRDROP' | 'FLASH_SALE' | 'REFERRAL' | 'CASHBACK';
