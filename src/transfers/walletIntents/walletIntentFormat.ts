import { isUuid } from '@tavrin/shared-domain';

import type { Address, Iso } from '@/services/api/types';

import type { Attempts } from '../intents/attempts';
import { check, checkAddress, checkIdentifier, checkRecord } from './checks';
import { isRefused } from './doubts';
import {
  normalizeWalletTransferDraft,
  type WalletTransferDraft,
} from './normalizeWalletTransferDraft';
import { WalletTransferIntentError } from './WalletTransferIntentError';
import { ownerOf, type PayerScope } from './walletTransferScope';

/** A stored payment from the personal wallet. */
export type WalletTransferIntentRecord = {
  /** Goes with every attempt, so that the server pays once. */
  idempotencyKey: string;
  /** The JSON text of the draft. */
  fingerprint: string;
  draft: WalletTransferDraft;
  /**
   * PREPARED: nothing is known to have reached the server. ORDER_READY: the order exists, unpaid.
   * ACCEPTED: the server is at work on it. TERMINAL: settled, and it never changes again.
   */
  stage: 'PREPARED' | 'ORDER_READY' | 'ACCEPTED' | 'TERMINAL';
  order?: { id: string; targetAddress: Address; channel: 'QR' | 'ORDER' };
  operationId?: string;
  terminalStatus?: 'SUCCEEDED' | 'FAILED';
  createdAt?: Iso;
  tokenName?: string;
  /** Only before it is accepted. */
  attempts?: Attempts;
  /** Accepted, but nobody has been shown it yet. */
  isUnseen?: true;
};

// An earlier version that finds a field which it doesn't know pays nothing, rather than twice.
const FIELDS = [
  'idempotencyKey',
  'fingerprint',
  'draft',
  'stage',
  'order',
  'operationId',
  'terminalStatus',
  'createdAt',
  'tokenName',
  'attempts',
  'isUnseen',
];
const STORE_FIELDS = ['version', 'baseUrl', 'userId', 'walletAddress', 'intents'];

export const channelOf = ({ recipientOrigin }: WalletTransferDraft) =>
  recipientOrigin === 'EXPLICIT' ? 'QR' : 'ORDER';

/** Gives the record back as it is, or fails. */
export function validRecord(value: unknown): WalletTransferIntentRecord {
  const record = checkRecord(value, FIELDS) as WalletTransferIntentRecord;
  const { stage, order, operationId, terminalStatus, createdAt, tokenName } = record;
  const must = (holds: boolean) => check(holds, 'INVALID_REQUEST');
  const isText = (text: unknown) => text === undefined || typeof text === 'string';
  must(isText(createdAt) && isText(tokenName));
  must(createdAt === undefined || !Number.isNaN(Date.parse(createdAt)));
  checkIdentifier(record.idempotencyKey);

  const draft = normalizeWalletTransferDraft(record.draft);
  const fingerprint = JSON.stringify(draft);
  must(fingerprint === record.fingerprint && fingerprint === JSON.stringify(record.draft));

  must(['PREPARED', 'ORDER_READY', 'ACCEPTED', 'TERMINAL'].includes(stage));
  const isOrder = draft.kind === 'ORDER_PAYMENT';
  if (order === undefined) {
    must(stage === 'PREPARED' || (stage !== 'ORDER_READY' && !isOrder));
  } else {
    checkRecord(order, ['id', 'targetAddress', 'channel']);
    checkIdentifier(order.id);
    must(isOrder && stage !== 'PREPARED');
    must(checkAddress(order.targetAddress) === order.targetAddress);
    must(order.channel === channelOf(draft) && order.targetAddress !== draft.sourceAddress);
    must(draft.recipientOrigin !== 'EXPLICIT' || order.targetAddress === draft.targetAddress);
  }

  const isAccepted = stage === 'ACCEPTED' || stage === 'TERMINAL';
  must(isAccepted ? isUuid(operationId) : operationId === undefined);
  must(
    stage === 'TERMINAL'
      ? terminalStatus === 'SUCCEEDED' || terminalStatus === 'FAILED'
      : terminalStatus === undefined,
  );
  return record;
}

/** How the payments of one account on one server are stored. Its key and form outlive every version. */
export function walletIntentFormat(scope: PayerScope) {
  const owner = ownerOf(scope);
  const { baseUrl, userId, walletAddress } = owner;

  function readAll(text: string) {
    const store = checkRecord(JSON.parse(text), STORE_FIELDS);
    const isOwn =
      store.version === 1 &&
      store.baseUrl === baseUrl &&
      store.userId === userId &&
      store.walletAddress === walletAddress;
    check(isOwn && Array.isArray(store.intents), 'INTENT_STORAGE_INVALID');
    const intents = (store.intents as unknown[]).map(validRecord);
    const keys = new Set(intents.map(({ idempotencyKey }) => idempotencyKey));
    const arePaidByOwner = intents.every(({ draft }) => draft.sourceAddress === walletAddress);
    check(keys.size === intents.length && arePaidByOwner, 'INTENT_STORAGE_INVALID');
    return intents;
  }

  return {
    key: `wallet-transfer-intents:v1:${encodeURIComponent(baseUrl)}:${userId}:${walletAddress}`,
    read(text: string): WalletTransferIntentRecord[] {
      try {
        return readAll(text);
      } catch {
        throw new WalletTransferIntentError('INTENT_STORAGE_INVALID');
      }
    },
    write: (intents: readonly WalletTransferIntentRecord[]) =>
      JSON.stringify({ version: 1, ...owner, intents }),
    isClosed: (record: WalletTransferIntentRecord) =>
      record.stage === 'TERMINAL' || isRefused(record),
  };
}
