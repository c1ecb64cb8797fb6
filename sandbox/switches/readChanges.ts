import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { accountByReference } from '../world/people';
import type { Table } from '../world/table';

export type Changes = Record<string, unknown>;

const ACCOUNT_FIELDS = new Set([
  'accountId',
  'userId',
  'payerId',
  'senderId',
  'recipientId',
  'requesterId',
  'addresseeId',
  'actorId',
  'blockedId',
  'invited',
  'claimedBy',
  'muted',
]);
const WALLET_FIELDS = new Set(['wallet', 'fromWallet', 'toWallet']);

/** Which records other fields name. */
const STORE_OF: Record<string, keyof World> = {
  tokenAddress: 'tokens',
  merchantId: 'merchants',
  airdropId: 'airdrops',
  campaignId: 'campaigns',
  claimId: 'publicClaims',
  subWalletId: 'subWallets',
  sessionId: 'ticketSessions',
};

const findPerson = (world: World, name: string) =>
  accountByReference(world, name) ?? refuse(400, `No such account: ${name}`);

function resolve(world: World, field: string, value: unknown): unknown {
  if (Array.isArray(value) && ACCOUNT_FIELDS.has(field)) {
    return value.map((item) => resolve(world, field, item));
  }
  if (typeof value !== 'string') return value;
  if (ACCOUNT_FIELDS.has(field)) return findPerson(world, value).id;
  if (WALLET_FIELDS.has(field)) {
    return value.startsWith('0x') ? value.toLowerCase() : findPerson(world, value).wallet;
  }
  const store = STORE_OF[field];
  if (!store) return value;
  const id = field === 'tokenAddress' ? value.toLowerCase() : value;
  const table = world[store] as Table<{ id: string }>;
  return table.get(id) ? id : refuse(400, `${field}: there is no ${value} in ${store}`);
}

/** People may be named by their handles, and everything that is named has to exist. */
export const resolveNames = (world: World, changes: Changes): Changes =>
  Object.fromEntries(
    Object.entries(changes).map(([field, value]) => [field, resolve(world, field, value)]),
  );

const isGroup = (value: unknown): value is Changes =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value);

/** Fields where null is a value like others; elsewhere it empties a field that may be missing. */
const NULLABLE = new Set(['settleMs', 'businessHours']);

/**
 * The record with the changes in it; groups of settings keep what isn't named. `always` lists the fields
 * that must not go missing.
 */
export function merged(record: Changes, changes: Changes, always: string[] = []): Changes {
  const result = { ...record };
  for (const [field, value] of Object.entries(changes)) {
    const present = record[field] ?? undefined;
    if (value === null && !NULLABLE.has(field)) {
      if (always.includes(field)) refuse(400, `${field} cannot be empty`);
      delete result[field];
    } else if (isGroup(present) && isGroup(value) && !NULLABLE.has(field)) {
      result[field] = merged(present, value, Object.keys(present));
    } else {
      const isOther = present !== undefined && value !== null && kindOf(present) !== kindOf(value);
      if (isOther && !NULLABLE.has(field)) refuse(400, `${field} must be a ${kindOf(present)}`);
      result[field] = value;
    }
  }
  return result;
}
