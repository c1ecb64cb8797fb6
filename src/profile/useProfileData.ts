import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { getConsumerProfile } from '@/services/api/consumer';
import { accepted } from '@/services/api/accepted';
import type { ConsumerProfile } from '@/services/api/types';

export type OwnProfile = LoadedThing<ConsumerProfile>;

/** The signed-in person's own profile, read again whenever its page comes back. */
export const useProfileData = (): OwnProfile =>
  useLoaded((owner) => accepted(getConsumerProfile(owner)), [], { onFocus: true });
