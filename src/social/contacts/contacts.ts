import { compareTexts } from '@/i18n/compareTexts';
import type { ChatFriend } from '@/services/api/types';
import {
  chatDisplayHandle,
  chatDisplayName,
  namedFriend,
} from '@/services/friends/chatDisplayName';

/** A friend as lists show them. */
export type Contact = {
  friendshipId: string;
  userId: string;
  name: string;
  handle: string | null;
  avatarUrl?: string | null;
};

export function toContact(friend: ChatFriend): Contact {
  const person = namedFriend(friend);
  return {
    friendshipId: friend.friendshipId,
    userId: person.id,
    name: chatDisplayName(person),
    handle: chatDisplayHandle(person),
    avatarUrl: person.avatarUrl,
  };
}

export const contactsByName = (friends: readonly ChatFriend[]): Contact[] =>
  friends.map(toContact).sort((a, b) => compareTexts(a.name, b.name));

/** Whose name or handle holds the text. An "@" at its beginning thus asks for a handle. */
export function findContacts(contacts: readonly Contact[], typed: string): readonly Contact[] {
  const text = typed.trim().toLowerCase();
  if (!text) return contacts;
  return contacts.filter(({ name, handle }) =>
    [name, handle ?? ''].some((line) => line.toLowerCase().includes(text)),
  );
}
