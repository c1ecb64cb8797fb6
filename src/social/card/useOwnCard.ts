import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getConsumerProfile } from '@/services/api/profile';
import type { ConsumerProfile } from '@/services/api/types';

/** What the user's own card shows; nothing until it is known. */
export function useOwnCard(): ConsumerProfile | undefined {
  const profile = useLoaded(() => accepted(getConsumerProfile()), []);
  return profile.phase === 'ready' ? profile.data : undefined;
}
