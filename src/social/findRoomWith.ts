import { getChatFriends } from '@/services/api/friends';
import { listOf } from '@/services/api/listOf';

type Reference = { id: string; username?: string | null };

/** Where the user talks to a friend; undefined while the server has no room for the two. */
export async function findRoomWith({ id, username }: Reference): Promise<string | undefined> {
  const friends = await listOf(getChatFriends());
  return friends.find(
    ({ roomId, user }) => roomId && (user.id === id || (username && user.username === username)),
  )?.roomId;
}
