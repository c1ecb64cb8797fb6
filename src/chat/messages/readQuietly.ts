import { markRoomRead } from '@/services/matrix';

/** Marks a room read on the way into it. What fails here is made up for by the open room. */
export const readQuietly = (roomId: string) => void markRoomRead(roomId).catch(() => {});
