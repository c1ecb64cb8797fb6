import type { LedgerUserProfile } from '@/services/api/types';

type Named = Pick<LedgerUserProfile, 'remark' | 'nickname' | 'username'>;

/** What the viewer calls the person, or what they call themselves. */
export const profileTitle = ({ remark, nickname, username }: Named) =>
  remark?.trim() || nickname || username || '';

/** The person's own name, where the title doesn't say it already. */
export const nicknameBehindRemark = ({ remark, nickname }: Named) =>
  remark?.trim() && nickname ? nickname : null;
