import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { getChatFriends } from '@/services/api/friends';
import { listOf } from '@/services/api/listOf';
import type { ChatFriend } from '@/services/api/types';
import { accountWrites } from '@/session/accountWrites';

export type Friends = LoadedThing<ChatFriend[]>;

async function loadFriends() {
  await accountWrites.waitForWrites(); // a remark may be on its way from the page that was just left
  return listOf(getChatFriends());
}

/** The friends of the user, read again whenever the page comes back. */
export const useFriends = (): Friends => useLoaded(loadFriends, [], { onFocus: true });
