import type { ConsumerProfile } from '@/services/api/types';

type Named = Pick<ConsumerProfile, 'id' | 'nickname'>;

export const displayName = ({ id, nickname }: Named) => nickname || id;

/** Two letters for where there is no picture; the app's own for somebody without a name. */
export const initialsOf = (profile: Named) =>
  [...displayName(profile).trim()].slice(0, 2).join('').toUpperCase() || 'T';
