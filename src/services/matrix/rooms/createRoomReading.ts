import type { MatrixClient, MatrixEvent, Room } from 'matrix-js-sdk';

import type { NoticeChannel } from '@/services/api/types';
import type { BlockList } from '@/services/friends/createBlockList';

import { checkBinding, type Clients, type MatrixClientBinding } from '../client/clientBinding';
import type { Outbox } from '../sending/createOutbox';
import { pageBack } from './pageBack';
import { setReadMarker } from './readMarkers';
import { contentOf, isGroupRoom, isMessage, loadedEvents } from '../roomEvents';
import { type ChatMessage, toChatMessage } from '../toChatMessage';

type Reader = Parameters<typeof toChatMessage>[1];

/** Gives the same record for as long as an event says the same: lists then draw only what has changed. */
function createMessageMemory({ txnIdOf }: Outbox) {
  const known = new WeakMap<MatrixEvent, { traits: unknown[]; message: ChatMessage }>();
  return function messageOf(event: MatrixEvent, reader: Reader): ChatMessage {
    const traits = [event.getId(), event.status, contentOf(event), reader.channel];
    const earlier = known.get(event);
    if (earlier && traits.every((trait, at) => trait === earlier.traits[at]))
      return earlier.message;
    const message = toChatMessage(event, reader);
    message.key = txnIdOf(message.eventId) ?? message.key;
    known.set(event, { traits, message });
    return message;
  };
}

/** Reads rooms, and tells the chat server what was read. */
export function createRoomReading(
  clients: Clients,
  blocks: BlockList,
  outbox: Outbox,
  requestBadgeRefresh: () => void,
) {
  const messageOf = createMessageMemory(outbox);
  /** Up to where the chat server has heard that a room was read. */
  const heardOnServer = new WeakMap<Room, string>();

  return {
    /**
     * The loaded messages of a room, oldest first, without what blocked people said after their
     * block. A notice channel is given only for the user's own notice room.
     */
    roomMessages(
      room: Room,
      myUserId: string,
      client: MatrixClient,
      channel?: NoticeChannel,
    ): ChatMessage[] {
      const blockedAt = blocks.blockedAtForRoom(room.roomId) ?? Infinity;
      const isGroup = isGroupRoom(room);
      return outbox
        .eventsOf(room)
        .filter((event) => {
          if (!isMessage(event)) return false;
          const sender = event.getSender() ?? '';
          if (isGroup && blocks.wasBlocked(sender, event.getTs())) return false;
          return sender === myUserId || event.getTs() <= blockedAt;
        })
        .map((event) => messageOf(event, { myUserId, client, channel }));
    },

    /** Whether there were any. */
    async loadOlderMessages(roomId: string, limit = 30): Promise<boolean> {
      const client = await clients.getMatrixClient();
      const room = client.getRoom(roomId);
      if (!room) return false;
      const timeline = room.getLiveTimeline();
      const { length } = loadedEvents(room);
      await pageBack(client, room, limit);
      // After a gap the room has a shorter one, with more to ask for.
      return room.getLiveTimeline() !== timeline || loadedEvents(room).length > length;
    },

    /** When something last happened in those of the rooms that the user is in. */
    shareConversationActivity(
      roomIds: string[],
      binding: MatrixClientBinding,
    ): Map<string, number> {
      checkBinding(clients, binding);
      const activity = new Map<string, number>();
      for (const roomId of new Set(roomIds)) {
        const room = binding.client.getRoom(roomId);
        if (room?.getMyMembership() !== 'join') continue;
        const times = loadedEvents(room).map((event) => event.getTs());
        const latest = Math.max(...times.filter(Number.isFinite));
        if (Number.isFinite(latest)) activity.set(roomId, latest);
      }
      return activity;
    },

    /** Marks everything in a room as read. It fails when the chat server doesn't take the receipt. */
    async markRoomRead(roomId: string, isCurrent: () => boolean = () => true): Promise<void> {
      if (!isCurrent()) return;
      const client = await clients.getMatrixClient();
      const room = isCurrent() ? client.getRoom(roomId) : null;
      const events = room ? loadedEvents(room) : [];
      const newest = events.findLast(isMessage) ?? events.at(-1);
      if (!room || !newest || heardOnServer.get(room) === newest.getId()) return;

      const receipt = await client.sendReadReceipt(newest).then(
        () => null,
        (error: unknown) => ({ error }),
      );
      if (!isCurrent() || clients.getMatrixClientIfReady() !== client) return;
      const eventId = newest.getId();
      if (eventId) setReadMarker(room, eventId);
      requestBadgeRefresh();
      if (receipt) throw receipt.error;
      if (!eventId) return;
      heardOnServer.set(room, eventId);
      await client.setRoomReadMarkers(roomId, eventId, newest).catch(() => {
        // The receipt has said it already; other clients only draw a line by this.
      });
    },
  };
}
