import { useLoaded } from '@/loading/useLoaded';
import { getConsumerProfile } from '@/services/api';
import { dataOf } from '@/services/api/dataOf';
import type { ConsumerProfile } from '@/services/api/types';

/** What the user's own card shows; nothing until it is known. */
export function useOwnCard(): ConsumerProfile | undefined {
  const profile = useLoaded(() => dataOf(getConsumerProfile()), []);
  return profile.phase === 'ready' ? profile.data : undefined;
}
