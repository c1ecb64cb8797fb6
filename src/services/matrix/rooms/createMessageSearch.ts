/*
 * Finds conversations by text in two stages. The loaded messages of each wanted room are looked
 * through first, and the chat server is asked page by page only while some room still lacks a hit.
 * Both stages put their candidates through the same visibility check, so what blocked people said
 * after their block stays out of the results. The abort signal goes along with each request and is
 * looked at again before each page and at the end.
 */
import type { ISearchRequestBody } from 'matrix-js-sdk';

import type { BlockList } from '@/services/friends/createBlockList';

import type { Clients } from '../client/clientBinding';
import { contentOf, isGroupRoom, isMessage, loadedEvents } from '../roomEvents';

/**
 * Together with the page size this bounds a search to 10 × 100 = 1000 hits, even if some room
 * never gets one.
 */
export const MAX_SEARCH_PAGES = 10;
const EVENTS_PER_PAGE = 100;

export function createMessageSearch(clients: Clients, blocks: BlockList) {
  /**
   * Looks for a text in rooms, and gives for each of them the newest text message that holds it. In what
   * isn't loaded the chat server finds only beginnings of words, and takes a Chinese sentence for one.
   * Nothing is found once the signal is aborted. Fails when the server can't be asked.
   */
  return async function searchConversationMessages(
    query: string,
    roomIds: string[],
    abortSignal: AbortSignal,
  ): Promise<Map<string, string>> {
    const term = query.trim();
    const nothing = new Map<string, string>();
    if (!term || roomIds.length === 0 || abortSignal.aborted) return nothing;
    const client = await clients.getMatrixClient();
    // The visibility check below asks the block list synchronously, so the list has to be there
    // first.
    await blocks.blockedRoomsReady();

    const wanted = new Set(roomIds);
    const found = new Map<string, string>();
    // With a room blocked at 1500, the other person's message from 1000 passes and one from 2000
    // doesn't. Without a block the limit is Infinity, which lets any time pass.
    const isVisible = (roomId: string, sender: string, at: number) => {
      const room = client.getRoom(roomId);
      if (room && isGroupRoom(room) && blocks.wasBlocked(sender, at)) return false;
      return sender === client.getUserId() || at <= (blocks.blockedAtForRoom(roomId) ?? Infinity);
    };

    const lowerTerm = term.toLowerCase();
    for (const roomId of wanted) {
      const room = client.getRoom(roomId);
      const newest =
        room &&
        loadedEvents(room).findLast((event) => {
          if (!isMessage(event) || contentOf(event).msgtype !== 'm.text') return false;
          const holdsTerm = String(contentOf(event).body).toLowerCase().includes(lowerTerm);
          return holdsTerm && isVisible(roomId, event.getSender() ?? '', event.getTs());
        });
      if (newest) found.set(roomId, String(contentOf(newest).body));
    }

    const seenPages = new Set<string>();
    let nextPage: string | undefined;
    for (let page = 0; page < MAX_SEARCH_PAGES && !abortSignal.aborted; page += 1) {
      // Both sides count distinct rooms, so an id given twice can't keep the loop going.
      if (found.size === wanted.size) break;
      const body: ISearchRequestBody = {
        search_categories: {
          room_events: {
            search_term: term,
            keys: ['content.body'],
            filter: { rooms: roomIds, types: ['m.room.message'], limit: EVENTS_PER_PAGE },
          },
        },
      };
      const answer = await client.search({ body, next_batch: nextPage }, abortSignal);
      const { results = [], next_batch } = answer.search_categories.room_events;
      for (const { result } of results) {
        const { room_id: roomId, sender, origin_server_ts: at, type, content } = result;
        // A room keeps its first hit, so a loaded message is not replaced by one from the server.
        if (!wanted.has(roomId) || found.has(roomId) || !isVisible(roomId, sender, at)) continue;
        const { msgtype, body: text } = content as Record<string, unknown>;
        const isText = type === 'm.room.message' && msgtype === 'm.text';
        if (isText && typeof text === 'string') found.set(roomId, text);
      }
      // A server that hands out a token again would otherwise lead through the same pages until
      // the limit.
      if (!next_batch || seenPages.has(next_batch)) break;
      seenPages.add(next_batch);
      nextPage = next_batch;
    }
    // An abort also drops what was already found among the loaded messages.
    return abortSignal.aborted ? nothing : found;
  };
}
