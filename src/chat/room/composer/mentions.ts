import { compareTexts } from '@/i18n/compareTexts';
import type { ChatGroup, ChatGroupMember } from '@/services/api/types';

/** The stretch that an edit has put into a text. */
function insertedStretch(before: string, after: string) {
  const most = Math.min(before.length, after.length);
  let start = 0;
  while (start < most && before[start] === after[start]) start += 1;
  let end = 0;
  while (end < most - start && before.at(-1 - end) === after.at(-1 - end)) end += 1;
  return { start, text: after.slice(start, after.length - end) };
}

/** Where the last "@" stands that an edit has put into a text; null when there is none. */
export function findTypedAt(before: string, after: string): number | null {
  const { start, text } = insertedStretch(before, after);
  const at = text.lastIndexOf('@');
  return at < 0 ? null : start + at;
}

/** The text with an "@" replaced by the names, or as it was when the "@" has gone. */
export function insertMentions(text: string, at: number, names: string[]): string {
  if (text[at] !== '@' || names.length === 0) return text;
  const mentions = names.map((name) => `@${name}`).join(' ');
  return `${text.slice(0, at)}${mentions} ${text.slice(at + 1)}`;
}

const AFTER_A_NAME = /^(?:$|[\s,，。.!！?？:：;；])/;

/** Whether a text calls somebody by their whole name, as a word of its own. */
export function hasMemberMention(text: string, name: string): boolean {
  if (name === '') return false;
  const mention = `@${name}`;
  for (let at = text.indexOf(mention); at >= 0; at = text.indexOf(mention, at + 1)) {
    const isStart = at === 0 || /\s/.test(text[at - 1]!);
    if (isStart && AFTER_A_NAME.test(text.slice(at + mention.length))) return true;
  }
  return false;
}

const joinedMembers = (group: ChatGroup | null) =>
  (group?.members ?? []).filter(({ membership }) => membership === 'JOINED');

/** Whom the user can mention: everybody else in the group, each once, by name. */
export function mentionCandidates(group: ChatGroup | null, myUserId: string): ChatGroupMember[] {
  const candidates = new Map<string, ChatGroupMember>();
  for (const member of joinedMembers(group)) {
    const person = member.matrixUserId || `${member.kind}:${member.id}`;
    if (member.id !== myUserId && !candidates.has(person)) candidates.set(person, member);
  }
  return [...candidates.values()].sort(
    (a, b) => compareTexts(a.name, b.name) || compareTexts(a.key, b.key),
  );
}

/** Of the people picked, by their names on the chat server, those whom the text still mentions. */
export function mentionedUserIds(
  group: ChatGroup | null,
  picked: readonly string[],
  text: string,
): string[] {
  const mentioned = joinedMembers(group).flatMap(({ matrixUserId, name }) =>
    matrixUserId && picked.includes(matrixUserId) && hasMemberMention(text, name)
      ? [matrixUserId]
      : [],
  );
  return [...new Set(mentioned)];
}
