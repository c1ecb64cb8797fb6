import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getConsumerProfile } from '@/services/api/profile';
import type { ConsumerProfile } from '@/services/api/types';

export type OwnProfile = LoadedThing<ConsumerProfile>;

/** The signed-in person's own profile, read again whenever its page comes back. */
export const useProfileData = (): OwnProfile =>
  useLoaded((owner) => accepted(getConsumerProfile(owner)), [], { onFocus: true });
