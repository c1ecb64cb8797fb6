/*
 * Searches message texts and answers in pages. Each joined room's log is scanned from where the
 * user may start reading, and the hits of all rooms are sorted together before one page is cut
 * out. Nothing is kept between calls: every page searches anew.
 */
import { refuse } from '../http/refuse';
import { indexFrom, isMessage, type LogEntry } from './events';
import type { User } from './users';

type Search = { term: string; roomIds?: string[]; limit: number; nextBatch?: string };

/** Words are what stands between spaces and signs: a Chinese sentence is one. */
const wordsOf = (text: string) => text.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? [];

/**
 * Each beginning needs some word, in any order: "wor hel" finds "Hello world", "ello" doesn't.
 */
function hasWords({ event }: LogEntry, beginnings: string[]) {
  const words = typeof event.content.body === 'string' ? wordsOf(event.content.body) : [];
  return beginnings.every((beginning) => words.some((word) => word.startsWith(beginning)));
}

/** Finds the messages that the user may read and with words that begin like those of a text, newest first. */
export function searchMessages(user: User, { term, roomIds, limit, nextBatch }: Search) {
  const wanted = wordsOf(term);
  // With no words, `every` would be true for each message and the search would find them all.
  if (wanted.length === 0) refuse(400, 'Nothing to search for', 'M_INVALID_PARAM');
  const found: { entry: LogEntry; roomId: string }[] = [];
  for (const room of user.rooms) {
    const member = room.members.get(user.id);
    if (member?.membership !== 'join' || (roomIds && !roomIds.includes(room.id))) continue;
    for (let at = indexFrom(room.log, member.readsFrom); at < room.log.length; at += 1) {
      const entry = room.log[at]!;
      if (isMessage(entry) && hasWords(entry, wanted)) found.push({ entry, roomId: room.id });
    }
  }
  found.sort((a, b) => b.entry.position - a.entry.position);

  // Hits at positions 90, 70 and 40 with a limit of 2 give the token "70"; the next page starts at
  // the first hit below 70, so messages that arrive meanwhile shift nothing. Without an older hit
  // the index is -1 and the page empty.
  const start = nextBatch ? found.findIndex(({ entry }) => entry.position < Number(nextBatch)) : 0;
  const page = start < 0 ? [] : found.slice(start, start + limit);
  const hasMore = start >= 0 && start + limit < found.length;
  return {
    search_categories: {
      room_events: {
        count: found.length,
        highlights: [],
        results: page.map(({ entry: { event }, roomId }) => ({
          rank: 1,
          result: { ...event, room_id: roomId },
        })),
        ...(hasMore && { next_batch: String(page.at(-1)!.entry.position) }),
      },
    },
  };
}
