import { useTranslation } from '@/i18n';
import { formatConversationTime } from '@/i18n/dates';

/** When an entry happened, in the words of lists. */
export function useEntryTime(createdAt: string | null | undefined, now: number) {
  const { t, i18n } = useTranslation();
  return formatConversationTime(Date.parse(createdAt ?? ''), now, i18n.language, t);
}
