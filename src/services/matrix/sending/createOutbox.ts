import type {
  EventStatus,
  ISendEventResponse,
  MatrixClient,
  MatrixEvent,
  Method,
  Room,
} from 'matrix-js-sdk';

import { createSignal } from '@/store/createSignal';

import { chatError } from '../chatError';
import type { Clients } from '../client/clientBinding';
import { findOnServer } from './findOnServer';
import { MESSAGE, SYNC, TIMELINE } from '../libraryNames';
import type { MessageContent } from './messageContents';
import { loadedEvents, roomPath } from '../roomEvents';
import { isPutOff, isRefusal, pause, retryPauseMs } from '../serverFailures';

type Draft = { roomId: string; content: MessageContent; txnId: string };

/** A message of this device, until the room's timeline holds it. */
type OwnMessage = Draft & {
  /** Its row in the room. */
  event: MatrixEvent;
  /** The row comes after everything that the server had dated up to then. */
  standsAfter: number;
  /** Ends with the server's name for the message. */
  outcome: Promise<string>;
  /** That name, once the server has it. */
  eventId?: string;
  /**
   * The access token under which it may have arrived, although no answer has told so. Under the same one
   * the server takes it only once.
   */
  doubtfulToken: string | null;
  /** What the room held before it, to tell it from others that say the same. */
  readonly before: { ids: ReadonlySet<string>; lastAt: number };
  /** Where it is expected. After a gap the room has another timeline. */
  timeline: unknown;
  /** Answers to a sync since the server took the message: the second one certainly knows of it. */
  syncsSinceSent: number;
};

/** After that, the same card is meant to be sent once more. */
const SECOND_TRY_MS = 5 * 60_000;

const lastTimeIn = (room: Room | null) => room && loadedEvents(room).at(-1)?.getTs();

/** The same text for the same content: the server may put its keys into another order. */
const written = (content: object) =>
  JSON.stringify(content, (_key, part: unknown) =>
    typeof part === 'object' && part !== null && !Array.isArray(part)
      ? Object.fromEntries(Object.entries(part).sort(([one], [other]) => (one < other ? -1 : 1)))
      : part,
  );

/**
 * What this device writes, from the first attempt until the message comes back from the chat server. The
 * library could do that, too, but it forgets messages with its client, loses them in gaps, and drops all
 * that wait behind one that fails. Here a failed message stays until it is sent again.
 */
export function createOutbox(clients: Pick<Clients, 'getMatrixClient'>) {
  const messages = new Set<OwnMessage>();
  /** The last message of each room. */
  const queues = new Map<string, Promise<unknown>>();
  /** The server's names of messages, by those that their rows had. */
  const finalIds = new Map<string, string>();
  /** The transaction ids of messages, by the server's names. */
  const txnIds = new Map<string, string>();
  /** They arrived after all, but the user was told that they had failed, and may try again. */
  const lateArrivals = new Map<OwnMessage, number>();
  const changes = createSignal();
  /** Whose messages these are, by their name on the chat server. */
  let author: string | null = null;
  /** By author, what they had written here before somebody else was signed in. */
  const setAside = new Map<string, OwnMessage[]>();

  /** The next account writes messages of its own. These ones wait for their author to come back. */
  function endAuthor() {
    if (author !== null) setAside.set(author, [...messages]);
    author = null;
    messages.clear();
    queues.clear();
    lateArrivals.clear();
  }

  function beginAuthor(userId: string | null) {
    if (userId === author) return;
    endAuthor();
    author = userId;
    for (const message of setAside.get(userId ?? '') ?? []) messages.add(message);
  }

  function drawRow(client: MatrixClient, { roomId, txnId, content }: Draft): MatrixEvent {
    const event = client.getEventMapper({ preventReEmit: true })({
      event_id: `~${roomId}:${txnId}`,
      type: MESSAGE,
      room_id: roomId,
      sender: client.getUserId() ?? '',
      origin_server_ts: Date.now(),
      content,
    });
    event.setTxnId(txnId);
    event.setStatus('sending' as EventStatus);
    return event;
  }

  function setName(message: OwnMessage, eventId: string) {
    message.eventId = eventId;
    finalIds.set(`~${message.roomId}:${message.txnId}`, eventId);
    txnIds.set(eventId, message.txnId);
  }

  /** From now on the timeline shows it, at its proper place. */
  function handOver(message: OwnMessage, eventId: string) {
    setName(message, eventId);
    if (message.event.status === 'not_sent') lateArrivals.set(message, Date.now());
    messages.delete(message);
    changes.notify();
  }

  /** Looks whether the server has a message whose answer never came. People do say the same twice. */
  const findArrived = (client: MatrixClient, { roomId, content, before }: OwnMessage) =>
    findOnServer(client, { roomId }, (sent) => {
      const isOlder = before.ids.has(sent.event_id) || sent.origin_server_ts < before.lastAt;
      const isAnother = [...finalIds.values()].includes(sent.event_id);
      return !isOlder && !isAnother && written(content) === written(sent.content);
    });

  async function deliver(message: OwnMessage): Promise<string> {
    const client = messages.has(message) && (await clients.getMatrixClient());
    const isOwn = client && client.getUserId() === message.event.getSender();
    if (!isOwn || !messages.has(message)) throw chatError('MATRIX_SESSION_CHANGED');
    const token = client.getAccessToken();
    if (message.doubtfulToken !== null && message.doubtfulToken !== token) {
      const arrived = await findArrived(client, message);
      if (arrived) return arrived;
      message.doubtfulToken = null;
    }
    try {
      const { event_id: eventId } = await client.http.authedRequest<ISendEventResponse>(
        'PUT' as Method.Put,
        roomPath(message.roomId, 'send', MESSAGE, message.txnId),
        undefined,
        message.content,
      );
      if (typeof eventId !== 'string' || !eventId.trim()) throw chatError('MATRIX_ACK_MISSING');
      return eventId;
    } catch (error) {
      if (!isRefusal(error)) message.doubtfulToken = token;
      throw error;
    }
  }

  async function deliverPatiently(message: OwnMessage): Promise<string> {
    let wasTokenRefused = false;
    let failedTries = 0;
    for (;;) {
      try {
        return await deliver(message);
      } catch (error) {
        // That has ended the client already. The next one comes with another token.
        const isTokenRefused = (error as { errcode?: string }).errcode === 'M_UNKNOWN_TOKEN';
        if (!isPutOff(error)) failedTries += 1;
        const pauseMs = isTokenRefused && !wasTokenRefused ? 0 : retryPauseMs(error, failedTries);
        if (pauseMs === null) throw error;
        wasTokenRefused ||= isTokenRefused;
        await pause(pauseMs);
      }
    }
  }

  async function send(message: OwnMessage): Promise<string> {
    const { event } = message;
    try {
      const eventId = await deliverPatiently(message);
      setName(message, eventId);
      event.event.event_id = eventId;
      event.setStatus('sent' as EventStatus);
      return eventId;
    } catch (error) {
      if (message.eventId) return message.eventId; // only the answer got lost
      event.setStatus('not_sent' as EventStatus);
      throw error;
    } finally {
      changes.notify();
    }
  }

  /** Messages of one room leave one after the other. One that fails keeps nobody from going. */
  function enqueue(message: OwnMessage): Promise<string> {
    const { roomId } = message;
    message.outcome = (queues.get(roomId) ?? Promise.resolve()).then(() => send(message));
    queues.set(
      roomId,
      message.outcome.catch(() => {
        // Its row says so.
      }),
    );
    changes.notify();
    return message.outcome;
  }

  function sendAnew(client: MatrixClient, message: OwnMessage): Promise<string> {
    message.eventId = undefined;
    message.event = drawRow(client, message);
    message.standsAfter = lastTimeIn(client.getRoom(message.roomId)) ?? message.standsAfter;
    messages.delete(message);
    messages.add(message);
    return enqueue(message);
  }

  /** While another one of the same words is on its way, nobody can tell which of them has arrived. */
  const isMistakable = (message: OwnMessage) =>
    messagesOf(message.roomId).some(
      (other) =>
        other !== message &&
        other.event.status === 'sending' &&
        written(other.content) === written(message.content),
    );

  /** Finds messages whose return was missed: in a gap, or while there was no client. */
  async function lookFor(message: OwnMessage, client: MatrixClient) {
    const room = client.getRoom(message.roomId);
    if (!room || message.event.status === 'sending') return;
    const timeline = room.getLiveTimeline();
    if (message.eventId) {
      message.syncsSinceSent += 1;
      const isInGap = message.timeline !== timeline && message.syncsSinceSent > 1;
      if (isInGap || room.findEventById(message.eventId)) handOver(message, message.eventId);
    } else if (message.doubtfulToken !== null && message.timeline !== timeline) {
      if (isMistakable(message)) return;
      message.timeline = timeline;
      const arrived = await findArrived(client, message).catch(() => {
        message.timeline = null; // the next sync asks again
      });
      if (isMistakable(message)) message.timeline = null;
      else if (arrived && messages.has(message)) handOver(message, arrived);
    }
  }

  /** The messages that the timeline of a room lacks, in the order of their writing. */
  const messagesOf = (roomId: string) =>
    [...messages].filter((message) => message.roomId === roomId);

  return {
    /** Calls when a message was written, sent or handed over, or has failed. */
    subscribe: changes.subscribe,

    messagesOf,

    /** All events that a room shows, own ones that are on their way included. */
    eventsOf(room: Room): MatrixEvent[] {
      const loaded = loadedEvents(room);
      const own = messagesOf(room.roomId);
      if (own.length === 0) return loaded;
      const events = [...loaded];
      // From the last one on, so that none moves the place of another.
      for (const { event, standsAfter } of own.reverse()) {
        events.splice(loaded.findLastIndex((one) => one.getTs() <= standsAfter) + 1, 0, event);
      }
      return events;
    },

    /** The last message of just this content, if the user was told that it had failed. */
    findFailed(roomId: string, content: MessageContent): OwnMessage | undefined {
      const isIt = (message: OwnMessage) =>
        message.roomId === roomId && written(message.content) === written(content);
      const failed = messagesOf(roomId).find(
        (message) => message.event.status === 'not_sent' && isIt(message),
      );
      if (failed) return failed;
      const [late, arrivedAt = 0] = [...lateArrivals].find(([message]) => isIt(message)) ?? [];
      if (late) lateArrivals.delete(late); // the next time they mean another one
      return Date.now() - arrivedAt < SECOND_TRY_MS ? late : undefined;
    },

    /** What the server calls a message that was picked while it was on its way. */
    finalIdOf: (eventId: string) => finalIds.get(eventId) ?? eventId,

    /** The server names it only under the access token that the message was sent with. */
    txnIdOf: (eventId: string) => txnIds.get(eventId),

    /** The message stands in the room at once. Gives the server's name for it. */
    async post(client: MatrixClient, draft: Draft): Promise<string> {
      // A picture may have taken so long to upload that somebody else is signed in.
      if (client.getUserId() !== author) throw chatError('MATRIX_SESSION_CHANGED');
      const room = client.getRoom(draft.roomId);
      const lastAt = lastTimeIn(room) ?? Date.now();
      const ids = room ? loadedEvents(room).map((event) => event.getId() ?? '') : [];
      const message: OwnMessage = {
        ...draft,
        event: drawRow(client, draft),
        standsAfter: lastAt,
        outcome: Promise.resolve(''),
        doubtfulToken: null,
        before: { ids: new Set(ids), lastAt },
        timeline: room?.getLiveTimeline(),
        syncsSinceSent: 0,
      };
      messages.add(message);
      return enqueue(message);
    },

    /** Sends a failed message again, from the end of its room. */
    repeat(client: MatrixClient, message: OwnMessage): Promise<string> {
      if (message.eventId) return Promise.resolve(message.eventId);
      return message.event.status === 'not_sent' ? sendAnew(client, message) : message.outcome;
    },

    /** Hands messages over to the timelines of a client, until the function that it gives is called. */
    follow(client: MatrixClient): () => void {
      beginAuthor(client.getUserId());
      const onEvent = (event: MatrixEvent) => {
        const eventId = event.getId();
        if (!eventId || event.getSender() !== client.getUserId()) return;
        const txnId = event.getUnsigned().transaction_id;
        const sent = [...messages].find((message) => message.txnId === txnId);
        const taken = [...messages].filter((message) => message.eventId === eventId);
        for (const message of sent ? [sent] : taken) handOver(message, eventId);
        // Another one of the same words had been taken for it, and hasn't arrived at all.
        for (const message of taken) if (sent && message !== sent) void sendAnew(client, message);
      };
      const onSync = (state: string) => {
        if (state !== 'SYNCING') return;
        for (const message of messages) void lookFor(message, client);
      };
      client.on(TIMELINE, onEvent);
      client.on(SYNC, onSync);
      onSync('SYNCING');
      return () => {
        client.off(TIMELINE, onEvent);
        client.off(SYNC, onSync);
      };
    },

    endAuthor,

    /** Another server knows none of these people. */
    clear() {
      endAuthor();
      setAside.clear();
      finalIds.clear();
      txnIds.clear();
    },
  };
}

export type Outbox = ReturnType<typeof createOutbox>;
