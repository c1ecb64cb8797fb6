import { router, useLocalSearchParams } from 'expo-router';

import { CampaignDetailScreen } from '@/merchants/campaigns/CampaignDetailScreen';
import Button from '@/ui/Button';

/** The page of a campaign, which goes on to another one without being closed. */
export default function NextCampaign() {
  const { next } = useLocalSearchParams<{ next: string }>();
  return (
    <>
      <CampaignDetailScreen />
      <Button label="Next campaign" onPress={() => router.setParams({ id: next })} />
    </>
  );
}
