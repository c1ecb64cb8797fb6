/*
 * Saves whether the person receives airdrops and reports progress and failure from a single
 * useAction. The value itself lives in the caller's profile, so a failed save has nothing to roll
 * back.
 */
import { useAction } from '@/loading/useAction';
import { accepted } from '@/services/api/accepted';
import { updateConsumerProfile } from '@/services/api/profile';

import type { OwnProfile } from '../useProfileData';

/** Changes what is shown only once the server has agreed. */
export function useAirdropPreference(profile: OwnProfile) {
  const saving = useAction();
  return {
    airdropSaving: saving.isBusy,
    hasFailed: saving.error !== undefined,
    forgetFailure: saving.forgetError,
    // The server's value wins over the requested one. It takes ?? and not ||, as a saved false
    // would otherwise give way to a requested true.
    setAirdropPreference: (receiveAirdrops: boolean) =>
      saving.run(
        ({ owner }) => accepted(updateConsumerProfile({ receiveAirdrops }, owner)),
        (saved) =>
          profile.update((shown) => ({
            ...shown,
            receiveAirdrops: saved?.receiveAirdrops ?? receiveAirdrops,
          })),
      ),
  };
}
