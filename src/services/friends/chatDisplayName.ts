import type { ChatFriend } from '@/services/api/types';

/** Somebody as lists name them: a friend, a search result, the sender of a request. */
type Named = {
  id: string;
  remark?: string | null;
  nickname?: string | null;
  username?: string | null;
};

/** A friend goes by the viewer's remark on the friendship, whatever the user's own record says. */
export const namedFriend = ({ user, remark }: ChatFriend) => ({ ...user, remark });

export function chatDisplayName({ id, remark, nickname, username }: Named): string {
  return remark?.trim() || nickname?.trim() || username?.trim() || `${id.slice(0, 8)}…`;
}

/** The line under the name; null when it would only say the name again. */
export function chatDisplayHandle(person: Named): string | null {
  const username = person.username?.trim();
  return username && username !== chatDisplayName(person) ? `@${username}` : null;
}
