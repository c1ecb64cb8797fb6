/*
 * Shows the airdrop preference as a switch and reports a failed save in a dialog. The profile
 * supplies the value, while useAirdropPreference saves changes and remembers a failure until the
 * dialog is closed.
 */
import { useTranslation } from '@/i18n';
import AppDialog from '@/ui/AppDialog';
import { ListRow } from '@/ui/ListGroup';

import type { OwnProfile } from '../useProfileData';
import { RowIcon } from './RowIcon';
import { useAirdropPreference } from './useAirdropPreference';

export function AirdropRow({ profile }: { profile: OwnProfile }) {
  const { t } = useTranslation();
  const preference = useAirdropPreference(profile);
  // Until the profile is there, the switch stands on but can't be used. Afterwards a missing
  // preference counts as on too, and only an explicit false turns it off. It is also locked during
  // a save, so a second change can't overtake the first.
  const isLoaded = profile.phase === 'ready';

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
          disabled: !isLoaded || preference.airdropSaving,
          onChange: preference.setAirdropPreference,
        }}
      />
      <AppDialog
        visible={preference.hasFailed}
        title={t('common.error')}
        message={t('profile.airdropSaveFailed')}
        onRequestClose={preference.forgetFailure}
      />
    </>
  );
}
