/*
 * Loads the campaign named by the route's `id` and shows how far that has come. While it loads
 * there is a placeholder card; afterwards either the campaign's page or a note that it can't be
 * shown. All of them get their state from the one `loaded`, which is also passed down so that the
 * parts below can refresh it.
 */
import { ScrollView } from 'react-native';

import { useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import Button from '@/ui/Button';
import { NoteCard } from '@/ui/NoteCard';
import { Pull, type Refreshable } from '@/ui/Pull';
import { TitledPage } from '@/ui/TitledPage';

import { CampaignPage } from './CampaignPage';
import { LoadingCard } from './LoadingCard';
import { useCampaign } from './useCampaign';

/** A merchant's campaign: what it is about, and the way to its reward. */
export function CampaignDetailScreen() {
  const { t } = useTranslation();
  const { id } = useTextParameters<'/campaign-detail'>();
  const loaded = useCampaign(id);
  // `known` exists only in the phase 'ready', and even then `campaign` may be missing: such an
  // answer ends at `Unavailable`, just as a failed load does.
  const known = loaded.phase === 'ready' ? loaded.data : undefined;
  const campaign = known?.campaign;

  return (
    <TitledPage title={campaign?.name ?? t('screens.campaignDetail')}>
      {loaded.phase === 'loading' && (
        <LoadingCard
          testID="consumer-campaign-detail-loading-shell"
          title={t('campaignDetail.loadingTitle')}
          hint={t('campaignDetail.loadingCopy')}
        />
      )}
      {loaded.phase !== 'loading' && !campaign && <Unavailable loaded={loaded} />}
      {id && known && campaign && (
        // The key ends what was begun for another campaign: nothing of it may show here.
        <CampaignPage key={id} id={id} known={known} campaign={campaign} loaded={loaded} />
      )}
    </TitledPage>
  );
}

/**
 * The note stands in a scroll view because `refreshControl` needs one to be pulled.
 */
function Unavailable({ loaded }: { loaded: Refreshable }) {
  const { t } = useTranslation();
  return (
    <ScrollView refreshControl={<Pull of={loaded} />}>
      <NoteCard
        icon="discover"
        title={t('campaignDetail.loadFailed')}
        hint={t('campaignDetail.loadFailedHint')}
      >
        <Button
          testID="consumer-campaign-detail-empty-action"
          variant="secondary"
          label={t('campaignDetail.emptyAction')}
          onPress={() => replaceRoute('/(tabs)/messages')}
        />
      </NoteCard>
    </ScrollView>
  );
}
