import { stringifyTavrinQr } from '@tavrin/shared-domain';

import type { ConsumerProfile } from '@/services/api/types';

/** What others scan to find somebody and ask them to be friends. */
export const friendCode = ({ id, nickname }: Pick<ConsumerProfile, 'id' | 'nickname'>) =>
  stringifyTavrinQr({ type: 'add_friend', id, ...(nickname && { nickname }) });
