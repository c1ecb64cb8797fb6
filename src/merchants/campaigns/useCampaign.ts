import { useLoaded } from '@/loading/useLoaded';
import { useRemade } from '@/loading/useRemade';
import { accepted } from '@/services/api/accepted';
import { getCampaignDetail, getUserCampaigns } from '@/services/api/campaigns';
import type { Campaign } from '@/services/api/types';

import { findParticipation, type Participation } from './findParticipation';

export type KnownCampaign = {
  /** What was asked for. */
  id: string | undefined;
  /** Null while the server has never given it. */
  campaign: Campaign | null;
  /** Null for whoever hasn't joined. */
  participation: Participation | null;
};

function createReader(id: string | undefined) {
  let campaign: Campaign | null = null;
  return async (): Promise<KnownCampaign> => {
    if (!id) return { id, campaign, participation: null };
    try {
      const [found, participation] = await Promise.all([
        accepted(getCampaignDetail(id)),
        findParticipation(id, getUserCampaigns),
      ]);
      campaign = found ?? campaign;
      return { id, campaign, participation };
    } catch (error) {
      console.error('Failed to load campaign detail:', error);
      throw error;
    }
  };
}

/** A campaign and the user's part in it. The former one stays until another one is there. */
export function useCampaign(id: string | undefined) {
  const read = useRemade(() => createReader(id), [id]);
  return useLoaded(() => read(), [read], { keepsFormer: true });
}
