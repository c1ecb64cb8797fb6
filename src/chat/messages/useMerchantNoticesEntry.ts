/*
 * Loads the summary of merchant notices and reduces the answer to a summary, a failure or neither,
 * which is what MerchantNoticesRow draws from.
 */
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getVuskNoticeSummary } from '@/services/api/notices';

import { noticesEndAfter } from '../merchantNotices/noticesEnd';

/** What is new on the merchants' platform, for the few accounts that it tells anything. */
export function useMerchantNoticesEntry() {
  const answer = useLoaded((session) => accepted(getVuskNoticeSummary(session)), [], {
    isFinancial: true,
    onFocus: true,
  });
  const { phase, reload, refresh } = answer;
  // A failed refresh counts like a failed first load, so the former summary gives way to the retry
  // line.
  const error = phase === 'failed' ? answer.error : phase === 'ready' && answer.refreshError;
  const summary = phase === 'ready' && !error && answer.data.available ? answer.data : undefined;
  // An error that noticesEndAfter calls revoked is no failure to show: with no summary either,
  // isShown is false and the row goes away.
  const hasFailed = Boolean(error) && noticesEndAfter(error) !== 'revoked';
  const isSettled = phase !== 'loading';
  return {
    summary,
    hasFailed,
    isSettled,
    isShown: hasFailed || summary !== undefined,
    reload,
    refresh,
  };
}

export type MerchantNoticesEntry = ReturnType<typeof useMerchantNoticesEntry>;
