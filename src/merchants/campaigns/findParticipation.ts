import { answered } from '@/services/api/answered';
import type { getUserCampaigns } from '@/services/api/campaigns';
import type { CampaignParticipation } from '@/services/api/types';

export type Participation = Pick<CampaignParticipation, 'campaignId' | 'claimed' | 'claimedAt'>;

const PAGE_SIZE = 50;

/** Looks for a campaign among those that the user joined; null where it isn't. */
export async function findParticipation(
  campaignId: string,
  readPage: typeof getUserCampaigns,
): Promise<Participation | null> {
  let lastPage = 1;
  for (let page = 1; page <= lastPage; page += 1) {
    const { items, total, pageSize } = await answered(readPage(page, PAGE_SIZE));
    const found = items.find((one) => one.campaignId === campaignId);
    if (found) return found;
    if (!total) return null;
    // The list may change between two pages: better one page too many than one too few.
    lastPage = Math.max(lastPage, Math.ceil(total / (pageSize || PAGE_SIZE)));
  }
  return null;
}
