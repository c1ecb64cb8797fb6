/*
 * A lookup table says, for each type of movement, which transaction type and business action its
 * rows carry, what kind of entity it belongs to and which ledger traces it may leave. moveValue
 * reads entityType and fromIssuer when it accepts a movement, and row and action when it writes
 * the transaction rows. FlowType is derived from the table's keys, so a new entry there is also a
 * new permitted type.
 */
import type { TransactionType } from '@tavrin/shared-domain';

import type { BusinessAction } from '@/services/api/types';

import type { Trace } from './records';

type Flow = {
  entityType: string;
  row: TransactionType;
  action: BusinessAction;
  /** What the two sides may show in their ledgers. */
  senderTrace?: Trace['type'];
  receiverTrace?: Trace['type'];
  /** Paid by a merchant whose wallet never runs dry. */
  fromIssuer?: true;
};

const transfer = {
  row: 'TRANSFER',
  action: 'TRANSFER',
  senderTrace: 'TRANSFER_SENT',
  receiverTrace: 'TRANSFER_RECEIVED',
} as const;
const payment = { row: 'CONSUME', action: 'REDEMPTION', senderTrace: 'CONSUME' } as const;
/**
 * fromIssuer matters when the wallet that pays is short: moveValue then tops it up instead of
 * refusing.
 */
const claim = {
  row: 'AIRDROP',
  action: 'DISTRIBUTION',
  receiverTrace: 'AIRDROP_CLAIM',
  fromIssuer: true,
} as const;

/**
 * satisfies checks each entry against Flow but keeps the literal keys. Annotating the table as a
 * Record<string, Flow> would widen FlowType to string.
 */
const table = {
  TOKEN_TRANSFER: { ...transfer, entityType: 'TOKEN' },
  CHAT_TRANSFER: { ...transfer, entityType: 'CHAT_TRANSFER' },
  CHAT_GIFT: { ...transfer, entityType: 'GIFT' },
  CHAT_GIFT_RETURN: { row: 'REFUND', action: 'REFUND', entityType: 'GIFT' },
  ORDER_PAYMENT: { ...payment, entityType: 'ORDER' },
  PAYMENT_SESSION: { ...payment, entityType: 'PAYMENT_SESSION' },
  TICKET_REFUND: { row: 'REFUND', action: 'REFUND', entityType: 'ORDER', fromIssuer: true },
  AIRDROP_CLAIM: { ...claim, entityType: 'AIRDROP' },
  CAMPAIGN_CLAIM: { ...claim, entityType: 'CAMPAIGN' },
  TOKEN_DISTRIBUTION: {
    row: 'TRANSFER',
    action: 'DISTRIBUTION',
    receiverTrace: 'ISSUER_DISTRIBUTION',
    entityType: 'TOKEN',
  },
  TOKEN_DISCOUNT_PURCHASE: { row: 'MINT', action: 'ISSUANCE', entityType: 'TOKEN' },
  TOKEN_DISCARD: { row: 'TRANSFER', action: 'TRANSFER', entityType: 'TOKEN' },
  INTEREST: {
    row: 'RECHARGE',
    action: 'INTEREST_ACCRUAL',
    receiverTrace: 'BALANCE_BONUS',
    entityType: 'TOKEN',
  },
} satisfies Record<string, Flow>;

export type FlowType = keyof typeof table;

/** What kinds of movements there are, and what each leaves behind. */
export const flows: Record<FlowType, Flow> = table;
