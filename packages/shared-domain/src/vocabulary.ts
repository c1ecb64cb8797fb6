const values = <const Names extends readonly string[]>(...names: Names) =>
  Object.freeze(Object.fromEntries(names.map((name) => [name, name]))) as {
    readonly [Name in Names[number]]: Name;
  };

export const TokenType = values(
  'GIFT_CARD',
  'STORED_VALUE',
  'COUPON',
  'TICKET',
  'MEMBERSHIP',
  'GREETING',
);
export type TokenType = keyof typeof TokenType;

export const TransactionType = values(
  'MINT',
  'TRANSFER',
  'CONSUME',
  'REFUND',
  'RECHARGE',
  'AIRDROP',
);
export type TransactionType = keyof typeof TransactionType;

export const CampaignType = values('AIRDROP', 'FLASH_SALE', 'REFERRAL', 'CASHBACK');
export type CampaignType = keyof typeof CampaignType;

export const CampaignStatus = values('DRAFT', 'ACTIVE', 'PAUSED', 'ENDED');
export type CampaignStatus = keyof typeof CampaignStatus;

export const StaffRole = values('MASTER', 'STAFF');
export type StaffRole = keyof typeof StaffRole;

export const SubWalletType = values('MASTER', 'STAFF');
export type SubWalletType = keyof typeof SubWalletType;

/** The chain that every Token lives on. */
export const Q7X_CHAIN_CONFIG = Object.freeze({ chainId: 1142 });

export const LEDGER_VIDEO_MAX_DURATION_SEC = 180;
/** Largest video that can be picked, in mebibytes. */
export const LEDGER_VIDEO_MAX_SIZE_MB = 200;
/** Largest video that is sent as it is, without compression, in mebibytes. */
export const LEDGER_VIDEO_UPLOAD_MAX_MB = 120;
