import { useTranslation } from '@/i18n';
import { formatConversationTime } from '@/i18n/dates';
import { useClock } from '@/loading/useClock';

const endOfToday = () => new Date().setHours(24, 0, 0, 0);

/** The time for a list of entries. It moves on when "12:30" becomes "Yesterday". */
export const useEntryClock = () => useClock([endOfToday()]);

/** When an entry happened, in the words of lists. */
export function useEntryTime(createdAt: string, now: number) {
  const { t, i18n } = useTranslation();
  return formatConversationTime(Date.parse(createdAt), now, i18n.language, t);
}
