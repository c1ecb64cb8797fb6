import { formatStoredCentsAmount, normalizeDisplayAmountToStoredCents } from '@/i18n/amounts';
import type { LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';

type TraceEntry = LedgerTimelineEntry & { trace: LedgerTrace };

/** An entry as it is shown: by itself, or for all its `members`. */
export type ShownEntry = LedgerTimelineEntry & { members?: readonly LedgerTimelineEntry[] };

const SHARED_TYPES = new Set<string>([
  'ISSUER_DISTRIBUTION',
  'AIRDROP_CLAIM',
  'TRANSFER_RECEIVED',
  'TRANSFER_SENT',
  'CONSUME',
]);
export const timeOf = ({ createdAt }: LedgerTimelineEntry) => Date.parse(createdAt ?? '') || 0;
const isBonus = ({ trace }: TraceEntry) => trace.type === 'BALANCE_BONUS';
const isAmount = (amount: string | null | undefined) => /^\d+(\.\d{1,2})?$/.test(amount ?? '');

/** Entries with the same key are shown as one; null for those that always stand alone. */
export function groupKey({ kind, trace, distributionGroup }: LedgerTimelineEntry): string | null {
  const { issuer, address } = trace?.token ?? {};
  if (distributionGroup || kind !== 'trace' || !trace || !issuer || !address) return null;
  const { type, note, amount, userId, visibility } = trace;
  const tokenKey = [issuer.id, address.toLowerCase()];
  if (type === 'BALANCE_BONUS') {
    if (note || !isAmount(amount)) return null;
    return JSON.stringify(['bonus', userId, visibility ?? 'PRIVATE', ...tokenKey]);
  }
  return SHARED_TYPES.has(type ?? '') ? JSON.stringify(tokenKey) : null;
}

/** The bonuses of one person for one Token, as one with the sum. */
function foldBonuses(newest: TraceEntry, members: readonly TraceEntry[]): LedgerTimelineEntry {
  const amounts = new Map(members.map(({ trace }) => [trace.id, trace.amount ?? '0']));
  const cents = [...amounts.values()].reduce(
    (sum, amount) => sum + BigInt(normalizeDisplayAmountToStoredCents(amount)),
    0n,
  );
  return { ...newest, trace: { ...newest.trace, amount: formatStoredCentsAmount(cents) } };
}

/** What several people did with one Token, as one entry that names them, friends first. */
function foldPeople(newest: TraceEntry, members: readonly TraceEntry[]): LedgerTimelineEntry {
  const latestOf = new Map<LedgerTrace['userId'], LedgerTrace>();
  for (const { trace } of members) {
    if (!latestOf.has(trace.userId)) latestOf.set(trace.userId, trace);
  }
  const traces = [...latestOf.values()];
  const isFriend = (trace: LedgerTrace) => trace.isFriend === true;
  const ordered = [...traces.filter(isFriend), ...traces.filter((trace) => !isFriend(trace))];
  const names = ordered.map(
    ({ user, userId }) => user?.remark || user?.nickname || user?.username || userId || '?',
  );
  const issuer = newest.trace.token?.issuer?.name;
  return { ...newest, distributionGroup: { names, count: names.length, issuer } };
}

/**
 * Shows traces of one Token as one entry. It stands where the first of them stood, and is the newest
 * of them for everything that is done with it.
 */
export function groupDistributionTraces(entries: readonly LedgerTimelineEntry[]): ShownEntry[] {
  const keys = entries.map(groupKey);
  const groups = new Map<string, TraceEntry[]>();
  entries.forEach((entry, index) => {
    const key = keys[index];
    if (!key) return;
    const members = groups.get(key);
    if (members) members.push(entry as TraceEntry);
    else groups.set(key, [entry as TraceEntry]);
  });

  return entries.flatMap((entry, index) => {
    const members = groups.get(keys[index] ?? '') ?? [];
    if (members.length < 2) return [entry];
    if (entry !== members[0]) return [];
    const newestFirst = [...members].sort((a, b) => timeOf(b) - timeOf(a));
    const newest = newestFirst[0]!;
    const fold = isBonus(newest) ? foldBonuses : foldPeople;
    return [{ ...fold(newest, newestFirst), members }];
  });
}
