import { useTranslation } from '@/i18n';
import { formatLocalizedDate } from '@/i18n/dates';
import type { CampaignParticipation } from '@/services/api/types';

const DATE = { year: 'numeric', month: '2-digit', day: '2-digit' } as const;

/** Gives the words for the day on which somebody joined a campaign. */
export function useJoinDate() {
  const { i18n } = useTranslation();
  return ({ createdAt }: CampaignParticipation) =>
    formatLocalizedDate(createdAt, i18n.language, DATE);
}
