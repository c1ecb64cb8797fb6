import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { getChatFriends } from '@/services/api';
import type { ChatFriend } from '@/services/api/types';

import { listOf } from '../listOf';

export type Friends = LoadedThing<ChatFriend[]>;

/** The friends of the user, read again whenever the page comes back. */
export const useFriends = (): Friends =>
  useLoaded(() => listOf(getChatFriends()), [], { onFocus: true });
