import type { Translate } from '@/i18n';
import type { LedgerStats } from '@/services/api/types';

/** "3 friends · 10 posts", and the Tokens where the viewer may know of them. */
export function statsLine(t: Translate, stats: LedgerStats | null | undefined): string | null {
  const { friendCount: friends, postCount: posts, tokenTypeCount: tokens } = stats ?? {};
  if (friends == null || posts == null) return null;
  return tokens == null
    ? t('ledger.statsLineNoTokens', { friends, posts })
    : t('ledger.statsLine', { friends, posts, tokens });
}
