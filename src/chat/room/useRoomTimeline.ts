/*
 * Ties a room timeline, which keeps its state outside React, to the component that shows it.
 * Effects pass the channel and the focus on to it, and components subscribe to single facts of its
 * snapshot.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';

import { foreground } from '@/platform/foreground';
import type { NoticeChannel } from '@/services/api/types';
import { blockedRoomsReady } from '@/services/friends';
import * as matrix from '@/services/matrix';

import { createRoomTimeline, type RoomTimeline } from './createRoomTimeline';

type Options = { isFocused: boolean; channel: NoticeChannel | null };

export function useRoomTimeline(roomId: string, { isFocused, channel }: Options): RoomTimeline {
  // The initialiser runs on the first render only, so the timeline stays bound to the roomId given
  // then.
  const [timeline] = useState(() =>
    createRoomTimeline(roomId, { ...matrix, blockedRoomsReady, foreground }),
  );
  useEffect(() => timeline.setChannel(channel), [timeline, channel]);
  // What follow returns becomes the effect's cleanup, run when the focus goes.
  useEffect(() => (isFocused ? timeline.follow() : undefined), [timeline, isFocused]);
  return timeline;
}

type Facts = ReturnType<RoomTimeline['getSnapshot']>;

/** One thing that the timeline knows; other changes of it draw nothing anew. */
export const useTimelineFact = <Name extends keyof Facts>(
  { subscribe, getSnapshot }: RoomTimeline,
  name: Name,
): Facts[Name] => useSyncExternalStore(subscribe, () => getSnapshot()[name]);
