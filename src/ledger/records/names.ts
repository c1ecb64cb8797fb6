import type { LedgerUserSummary } from '@/services/api/types';

type Named = Partial<Pick<LedgerUserSummary, 'remark' | 'nickname' | 'username'>> | null;

/** The name over an entry: what the viewer calls the person, or what they call themselves. */
export const nameInTimeline = (user?: Named) => user?.remark?.trim() || user?.nickname || '';

/** The name beside a comment and in a shared post, where everybody sees the same. */
export const publicName = (user: Named | undefined, otherwise: string) =>
  user?.nickname || user?.username || otherwise;
