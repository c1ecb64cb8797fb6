import { isUuid, isWalletAddress } from '@tavrin/shared-domain';

import type { DirectTransferRequest } from '@/services/api/chatMoney';
import type { Cents } from '@/services/api/types';

import type { Attempts } from '../intents/attempts';
import type { Payer } from '../intents/openIntentBook';
import { check } from './check';
import { DirectTransferIntentError } from './DirectTransferIntentError';
import { isRefused } from './doubts';
import { normalizeDirectTransferDraft } from './normalizeDirectTransferDraft';

/** A stored payment to a chat friend. */
export type DirectTransferIntentRecord = {
  idempotencyKey: string;
  /** The JSON text of the draft. */
  fingerprint: string;
  /** The server that it was made for; unknown in some old records, which nobody may act on. */
  backend?: string;
  /** The body of the paying request. */
  request: DirectTransferRequest;
  amountCents: Cents;
  /**
   * PREPARED: nothing is known to have reached the server. ACCEPTED: the server is at work on it.
   * TERMINAL: settled.
   */
  stage: 'PREPARED' | 'ACCEPTED' | 'TERMINAL';
  /** Whether the chat room has been told. */
  messageState: 'NONE' | 'PENDING' | 'SENT';
  operationId?: string;
  terminalStatus?: 'SUCCEEDED' | 'FAILED';
  /** Only before it is accepted. */
  attempts?: Attempts;
  /** Once it is accepted: whether somebody has been shown that. Missing in what earlier versions have stored. */
  isSeen?: boolean;
};

export function validStoredIntent(value: unknown): value is DirectTransferIntentRecord {
  const record = value as DirectTransferIntentRecord | null;
  if (typeof record !== 'object' || record === null) return false;
  const { backend, request, idempotencyKey, stage, messageState, operationId } = record;
  const isServer = typeof backend === 'string' && /^https?:\/\//.test(backend);
  if (backend !== undefined && !isServer) return false;
  if (!isUuid(idempotencyKey) || request?.idempotencyKey !== idempotencyKey) return false;
  if (!isNormalized(record)) return false;

  if (stage === 'PREPARED') return !operationId && messageState === 'NONE';
  const isKnown = typeof operationId === 'string' && operationId !== '';
  const isAnnounced = messageState === 'PENDING' || messageState === 'SENT';
  if (stage === 'ACCEPTED') return isKnown && isAnnounced;
  const isSettled = ['SUCCEEDED', 'FAILED'].includes(record.terminalStatus ?? '');
  return stage === 'TERMINAL' && isKnown && isSettled && (isAnnounced || messageState === 'NONE');
}

/** Whether the request is what it would be made of today: the same fields, in the same order. */
function isNormalized({
  request,
  idempotencyKey,
  fingerprint,
  amountCents,
}: DirectTransferIntentRecord) {
  try {
    const normalized = normalizeDirectTransferDraft(request);
    return (
      normalized.fingerprint === fingerprint &&
      normalized.amountCents === amountCents &&
      JSON.stringify(request) === JSON.stringify({ ...normalized.draft, idempotencyKey })
    );
  } catch {
    return false; // such a payment could never have been made
  }
}

export function storageKey({ userId, walletAddress }: Payer): string {
  check(isUuid(userId) && isWalletAddress(walletAddress), 'INVALID_SESSION');
  return `direct-transfer-intents:v1:${userId.toLowerCase()}:${walletAddress.toLowerCase()}`;
}

export function parseStored(text: string | null): DirectTransferIntentRecord[] {
  if (text === null) return [];
  const { version, intents } = parsedStore(text);
  const isList = version === 1 && Array.isArray(intents) && intents.every(validStoredIntent);
  check(isList, 'INTENT_STORAGE_INVALID');
  const keys = new Set(intents.map(({ idempotencyKey }) => idempotencyKey));
  check(keys.size === intents.length, 'INTENT_STORAGE_INVALID');
  return intents;
}

function parsedStore(text: string): { version?: unknown; intents?: unknown } {
  try {
    return Object(JSON.parse(text));
  } catch {
    throw new DirectTransferIntentError('INTENT_STORAGE_INVALID');
  }
}

/** How the payments of one account are stored, on whatever server. */
export const directIntentFormat = (payer: Payer) => ({
  key: storageKey(payer),
  read: parseStored,
  write: (intents: readonly DirectTransferIntentRecord[]) =>
    JSON.stringify({ version: 1, intents }),
  isClosed: (record: DirectTransferIntentRecord) =>
    record.stage === 'TERMINAL' || isRefused(record),
});
