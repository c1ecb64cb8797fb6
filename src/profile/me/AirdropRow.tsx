import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { updateConsumerProfile } from '@/services/api';
import { accepted } from '@/services/api/accepted';
import AppDialog from '@/ui/AppDialog';
import { ListRow } from '@/ui/ListGroup';

import type { OwnProfile } from '../useProfile';
import { RowIcon } from './RowIcon';

/** Moves only once the server has agreed. */
export function AirdropRow({ profile }: { profile: OwnProfile }) {
  const { t } = useTranslation();
  const saving = useAction();
  const isLoaded = profile.phase === 'ready';

  const save = (receiveAirdrops: boolean) =>
    saving.run(
      ({ owner }) => accepted(updateConsumerProfile({ receiveAirdrops }, owner)),
      (saved) =>
        profile.update((shown) => ({
          ...shown,
          receiveAirdrops: saved?.receiveAirdrops ?? receiveAirdrops,
        })),
    );

  return (
    <>
      <ListRow
        leadingIcon={<RowIcon name="card-giftcard" />}
        title={t('profile.receiveAirdrops')}
        subtitle={t('profile.receiveAirdropsHint')}
        accessory={{
          kind: 'switch',
          testID: 'profile-receive-airdrops',
          value: !isLoaded || (profile.data.receiveAirdrops ?? true),
          disabled: !isLoaded || saving.isBusy,
          onChange: save,
        }}
      />
      <AppDialog
        visible={saving.error !== undefined}
        title={t('common.error')}
        message={t('profile.airdropSaveFailed')}
        onRequestClose={saving.forgetError}
      />
    </>
  );
}
